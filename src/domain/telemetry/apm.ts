/** The monitoring agent behind a facade that does nothing while no agent runs, so that callers never ask for it. */
import { RuntimeContext } from '@/domain/runtime';

export const ApmType = Object.freeze({
  UNKNOWN: 'UNKNOWN',
  PURE_FUNCTION: 'pureFunction',
  TAMSEL_BACKEND: 'tamselBackend',
} as const);

type Labels = Record<string, string | number | boolean>;
export interface Span {
  end(): void;
}
export interface Transaction {
  addLabels(labels: Labels): void;
}
/** Work with a beginning and an end of its own, not that of a page or a click. */
export interface CustomTransaction extends Span {
  /**
   * May give undefined, as the inactive transaction does, so callers have to allow for a missing
   * span.
   */
  startSpan(name: string, type?: string): Span | undefined;
}
export interface ApmAgent {
  isEnabled?(): boolean;
  isActive?(): boolean;
  addLabels(labels: Labels): void;
  captureError(error: unknown): void;
  setCustomContext(context: Record<string, unknown>): void;
  startSpan(name: string, type: string): Span | undefined;
  startTransaction?(name: string, type: string): CustomTransaction | undefined;
  getCurrentTransaction(): Transaction | undefined;
}

/**
 * Shared by the whole module and set only through `setApm`; the other methods reach it through
 * `running`.
 */
let agent: ApmAgent | undefined;
/**
 * Asks `isEnabled` if the agent has it, else `isActive`, and keeps the agent as `this`. An agent
 * with neither counts as not running. The question is put anew on each use, so an agent may start
 * or stop at any time.
 */
const running = (): ApmAgent | undefined =>
  agent && (agent.isEnabled ?? agent.isActive)?.call(agent) ? agent : undefined;

export const apm = Object.freeze({
  setApm(started: ApmAgent | undefined, options: { tenantId?: number; channel?: string } = {}): void {
    if (!started) throw new Error('Apm has not been defined.');
    agent = started;
    // Goes straight to the agent, whether or not it is running yet. The checks against undefined
    // keep a tenant id of 0, which becomes `tid0`.
    agent.addLabels({
      ...(options.tenantId !== undefined && { tenant: `tid${options.tenantId}` }),
      ...(options.channel !== undefined && { channel: options.channel }),
    });
  },
  isEnabled: (): boolean => Boolean(running()),
  addLabel: (key: string, value: string | number | boolean): void => running()?.addLabels({ [key]: value }),
  addCustomContext: (key: string, value: unknown): void => running()?.setCustomContext({ [key]: value }),
  // Callers can end the span without a check: without a running agent, or when the agent gives no
  // span, they get one whose `end` does nothing.
  startSpan: (name: string, type: string = ApmType.UNKNOWN): Span =>
    running()?.startSpan(name, type) ?? { end: () => undefined },
  startTransaction: (name: string, type: string): CustomTransaction =>
    running()?.startTransaction?.(name, type) ?? { startSpan: () => undefined, end: () => undefined },
  getCurrentTransaction: (): Transaction | undefined => running()?.getCurrentTransaction(),
  captureError(error: unknown): void {
    // Shadows the module's variable, so the lines below work with an agent that was found running.
    const agent = running();
    if (!agent) return;
    // The fallback lets null and undefined be captured too; they simply yield no fields.
    const { errorCode, name, message, type, errorData } = (error ?? {}) as Record<string, unknown>;
    const shortMessage = shorten(error);
    agent
      .getCurrentTransaction()
      ?.addLabels(given({ errorCode, errorName: name, errorMessage: shortMessage }) as Labels);
    // The full message goes into the context, while the label holds the shortened one. Both are
    // set before the error is captured, so that they are in place when it is reported.
    agent.setCustomContext(given({ errorMessage: message, errorType: type, errorData }));
    agent.captureError(error);
  },
});

/**
 * Drops every falsy value, so 0, false and empty strings are left out as well as undefined.
 */
const given = (record: Record<string, unknown>): Record<string, unknown> =>
  Object.fromEntries(Object.entries(record).filter(([, value]) => value));

const phrases = /Cannot read property|is not a function|is not defined|null is not an object/i;

/** The same fault reads alike, whatever names its message holds. */
function shorten(error: unknown): string | undefined {
  // Outside the frontend there is no short message, and `given` then leaves the label out.
  if (!RuntimeContext.isFrontend) return undefined;
  const { errorCode, name, message } = (error ?? {}) as { errorCode?: string; name?: string; message?: string };
  if (errorCode) return errorCode;
  // A plain `Error` keeps its whole message. A `TypeError` such as "x.map is not a function" is
  // cut to the known phrase and reads "Is not a function". Other names give an empty text.
  const text =
    name === 'Error'
      ? message
      : name === 'TypeError' || name === 'ReferenceError'
        ? phrases.exec(message ?? '')?.[0]
        : '';
  return text && text[0]!.toUpperCase() + text.slice(1).toLowerCase();
}

export interface ApmDecoratorOptions {
  apmLabel: string;
  apmType?: string;
  loggingEnabled?: boolean;
}

/** Times each call as a span. For a function that answers later, only the call itself is timed. */
export function apmDecorator<Args extends unknown[], Result>(
  wrapped: (...args: Args) => Result,
  { apmLabel, apmType, loggingEnabled = true }: ApmDecoratorOptions,
): (...args: Args) => Result {
  // Decided once, when the function is wrapped; the caller then gets the original function itself.
  if (!loggingEnabled) return wrapped;
  return (...args) => {
    // The agent is looked up on each call, so functions may be wrapped before `setApm` has run.
    // Without `apmType` the span gets the type `UNKNOWN`.
    const span = apm.startSpan(apmLabel, apmType);
    try {
      return wrapped(...args);
    } finally {
      // Also ends the span when the call throws; the error still reaches the caller.
      span.end();
    }
  };
}
