/** Answers with thousands of records. */
import type { FastifyReply } from 'fastify';
import { Readable } from 'node:stream';
import { setImmediate } from 'node:timers/promises';

const pieceSize = 200;

/** Writes the list in pieces, between which the server answers others. `before` and `after` are what stands around it. */
export const sendLongList = <T>(
  reply: FastifyReply,
  list: readonly T[],
  view: (one: T) => unknown,
  { before = '', after = '' } = {},
): FastifyReply =>
  reply.type('application/json; charset=utf-8').send(Readable.from(write(list, view, { before, after })));

async function* write<T>(list: readonly T[], view: (one: T) => unknown, { before, after }: Record<string, string>) {
  yield `${before}[`;
  for (let start = 0; start < list.length; start += pieceSize) {
    await setImmediate();
    yield (start ? ',' : '') + textOf(list.slice(start, start + pieceSize), view);
  }
  yield `]${after}`;
}

function textOf<T>(piece: readonly T[], view: (one: T) => unknown): string {
  try {
    return piece.map((one) => JSON.stringify(view(one))).join();
  } catch (error) {
    // The answer has begun: all that its reader learns is that it broke off.
    console.error('An answer broke off:', error);
    throw error;
  }
}
