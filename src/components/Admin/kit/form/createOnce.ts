import { isUncertain } from '@/services/isUncertain';
import { isSame } from './fields';

export interface Creation<Sent, Made> {
  /** The record that a try without an answer has left, if it arrived. One that was there before is none: leave it out. */
  find: (tried: Sent) => Promise<Made | undefined>;
  create: (sent: Sent) => Promise<Made>;
  /** Brings the found record to what has been typed since. Without it, what has changed is another record. */
  update?: (made: Made, sent: Sent) => Promise<unknown>;
}

/**
 * Makes one record, however often it is tried: a try whose answer never came is looked for before the next. Begin a new
 * one for each record, such as when its form opens.
 */
export function createOnce<Sent, Made>({ find, create, update }: Creation<Sent, Made>): (sent: Sent) => Promise<Made> {
  const tries: { sent: Sent; made?: Made }[] = [];
  return async (sent) => {
    for (const one of tries) {
      if (!update && !isSame(one.sent, sent)) continue;
      one.made ??= await find(one.sent);
      if (one.made === undefined) continue;
      if (!isSame(one.sent, sent)) await update!(one.made, sent);
      one.sent = sent;
      return one.made;
    }
    try {
      const made = await create(sent);
      tries.push({ sent, made });
      return made;
    } catch (failure) {
      if (isUncertain(failure)) tries.push({ sent });
      throw failure;
    }
  };
}
