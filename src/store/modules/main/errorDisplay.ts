import { markRaw } from 'vue';
import { clientLoggingService } from '@/services/clientLoggingService';
import type { GlobalError, MainState } from '../../contracts/main';
import type { ActionContext } from '../../core';

/** Only failures that have a text for users go on display. */
export function showError(state: MainState, error: GlobalError): void {
  if (error.code === 401) state.redirectToLogin = true;
  const text = error.errorCode ? error.text : error.friendlyMessage;
  if (!text) return;
  state.globalError = markRaw(error);
  state.globalErrorMessage = text;
  state.customGlobalErrorMessage =
    error.errorTextUserFriendly || (error.customMessage ? `${error.customMessage} ${text}` : null);
}

const explained = new WeakSet<object>();
/** A screen tells in its own words why the server refused something: no dialog repeats those of the `answer`. */
export const explainHere = (answer: object): void => void explained.add(answer);

/** Logged first, then shown: by then the server may have told why. */
export async function reportError(context: ActionContext, error: GlobalError): Promise<void> {
  // Meanwhile the global reporter may give it words of its own, which are for the log.
  const { friendlyMessage } = error;
  const told = error.errorCode ? textOf(context, error) : undefined;
  await clientLoggingService.postErrorToServer(error).catch(() => undefined);
  const text = await told;
  context.commit('ADD_GLOBAL_ERROR', {
    ...error,
    friendlyMessage,
    // What stands there in its place stays.
    ...(explained.has(error) ? { suppressUserWarning: true } : { text }),
  });
}

/** The texts come with the first refusal. */
const textOf = async (context: ActionContext, error: GlobalError): Promise<string | undefined> =>
  import('../../errorTexts').then(
    ({ explainError }) => explainError(context, error),
    () => undefined,
  );
