/** One basket, one order: sends of the basket wait for each other. */
let last: { key: string; answer: Promise<unknown> } | undefined;

/** A send with the key of the last one that still runs is the same press of a button: it gets that one's answer. */
export function sendInTurn<Answer>(key: string, send: () => Promise<Answer>): Promise<Answer> {
  if (last?.key === key) return last.answer as Promise<Answer>;
  const before = last?.answer;
  const answer = Promise.resolve(before)
    .catch(() => undefined)
    .then(send);
  const entry = { key, answer };
  last = entry;
  const done = () => {
    if (last === entry) last = undefined;
  };
  answer.then(done, done);
  return answer;
}
