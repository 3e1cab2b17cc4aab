let last: { action: unknown; content: string; answer: Promise<unknown> } | undefined;

/**
 * One order for one basket, however often a button is pressed. A second press, while nothing has changed that would be
 * sent, gets the answer of the first; any other send waits for the one before it, and then reads what that has left.
 */
export const inTurn =
  <Context, Payload, Answer>(
    contentOf: (context: Context) => unknown,
    action: (context: Context, payload: Payload) => Promise<Answer>,
  ) =>
  (context: Context, payload: Payload): Promise<Answer> => {
    const content = JSON.stringify([payload, contentOf(context)]);
    if (last?.action === action && last.content === content) return last.answer as Promise<Answer>;
    const answer = Promise.resolve(last?.answer)
      .catch(() => undefined)
      .then(() => action(context, payload));
    const entry = (last = { action, content, answer });
    const done = () => {
      if (last === entry) last = undefined;
    };
    answer.then(done, done);
    return answer;
  };
