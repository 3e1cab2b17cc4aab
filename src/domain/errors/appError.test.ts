/*
 * Checks the two helpers that report failures: `AppError`, with the factory that makes it, and the
 * type checks with the messages they throw. The trace id is random, so tests match its pattern or
 * cut it off instead of expecting a fixed text.
 */
import { describe, expect, it } from 'vitest';
import { AppError, errorFactory } from './appError';
import { typeCheck } from './typeCheck';

describe('AppError', () => {
  it('names its code and a trace id of its own', () => {
    // The factory shortens this one code: the error is called 'ShopUndefinedError', without
    // 'Order'.
    const error = errorFactory.OrderShopUndefinedError('x');
    expect(error).toMatchObject({ errorCode: 'ShopUndefinedError', name: 'ShopUndefinedError' });
    expect(error.traceId).toMatch(/^ERR-[0-9A-F]{8}$/);
    expect(error.message).toBe(`ShopUndefinedError (${error.traceId}) x`);
    expect(errorFactory.OrderEmptyError().traceId).not.toBe(error.traceId);
  });

  it('writes its data into the message', () => {
    // An object that holds itself makes `JSON.stringify` throw, which leads to the plainer way of
    // writing it, one level deep.
    const loop: Record<string, unknown> = { a: 1 };
    loop['self'] = loop;
    const error = new AppError('X').addData({ shopId: 5, none: undefined, empty: null }).addData('loop', loop);
    // Cuts off the head "X (ERR-…) ", which differs with each run, and joins the rest again, since
    // the details contain the same separator.
    expect(error.message.split(') ').slice(1).join(') ')).toBe(
      ', shopId: 5 (number / Number) , none: undefined (undefined) , empty: null (null) ' +
        ', loop: {a: 1,self: [object Object]} (object / Object)',
    );
    expect(error.data).toEqual({ shopId: 5, none: undefined, empty: null, loop });
  });

  it('keeps of a failed request what the server said, and no password', () => {
    const failure = {
      config: { url: '/orders', auth: { username: 'a', password: 'b' } },
      response: { status: 400, statusText: 'Bad', data: { error: { errorCode: 'E', message: 'm' }, more: 1 } },
    };
    // Only the fields of `error` are lifted out of the answer; `more`, which lies beside it, is
    // dropped.
    expect(new AppError('X', failure).innerError).toEqual({
      config: { url: '/orders', auth: { username: 'a', password: 'xxxx' } },
      status: 400,
      statusText: 'Bad',
      errorCode: 'E',
      message: 'm',
    });
    // With no answer there is nothing to flatten, so the very same error is kept.
    const unanswered = new Error('Network Error');
    expect(new AppError('X', unanswered).innerError).toBe(unanswered);
  });
});

describe('typeCheck', () => {
  class Box {}
  class SubBox extends Box {}

  it('tells the variable, the expected type and what was found', () => {
    expect(() => typeCheck.string.orFail(42, 'currentStep')).toThrow(
      "Expected variable currentStep to be of type string but found type 'Number' and value: 42",
    );
    expect(() => typeCheck.array.of.number.orFail(['a'], undefined, { id: 1 })).toThrow(
      `Expected variable UNKNOWN to be of type array.of.number but found type 'Array' and value: ["a"], context:{"id":1}`,
    );
    expect(() => typeCheck.string.orFail(0, 'x')).toThrow("found type 'undefined' and value: undefined");
    // An instance of a subclass doesn't pass for the class itself.
    expect(() => typeCheck.instanceOf(Box).orFail(new SubBox())).toThrow('of type Box');
  });

  // Each row has a check, values that it accepts and values that it refuses. NaN and an invalid
  // date are refused though their types fit, an array is no object, and an empty array passes as
  // an array of objects.
  it.each([
    [typeCheck.number, [0, Infinity], [NaN, '1', null]],
    [typeCheck.object, [{}, new Box()], [[], null, () => 1]],
    [typeCheck.date, [new Date()], [new Date(NaN), 0]],
    [typeCheck.array.of.object, [[], [{}]], [[[]], {}]],
    [typeCheck.function, [() => 1, Box], [{}]],
    [typeCheck.boolean, [false], [0]],
  ])('accepts and refuses (%#)', (check, good, bad) => {
    expect(good.map((value: unknown) => check(value))).not.toContain(false);
    expect(bad.map((value: unknown) => check(value))).not.toContain(true);
    // `orFail` must agree with the plain check: it may not throw for a value that was accepted.
    good.forEach((value: unknown) => (check as { orFail(value: unknown): void }).orFail(value));
  });
});
