import { computed } from 'vue';
import type { ComputedRef } from 'vue';
import { HttpError } from '@/services/http';
import { danishOr } from '@/services/i18n';
import { useSending } from './useSending';
import type { Sending } from './useSending';

export interface SendingOrder extends Pick<Sending, 'isSending' | 'send'> {
  /** Why the last press led nowhere, unless the customer has read it elsewhere; empty when there is nothing to tell. */
  problem: ComputedRef<string>;
}

/** For buttons that send an order. */
export function useSendingOrder(): SendingOrder {
  const { isSending, hasFailed, failure, send } = useSending();
  return { isSending, send, problem: computed(() => (hasFailed.value ? unsentText(failure.value) : '')) };
}

export const unsentText = (failure: unknown): string =>
  isUnanswered(failure)
    ? danishOr(
        'Vi fik ikke svar, så din ordre er måske nået frem. Prøv igen, så sørger vi for, at du kun bestiller én gang.',
        'We got no answer, so your order may have arrived. Please try again: we make sure that you order only once.',
      )
    : danishOr('Din ordre blev ikke sendt. Prøv igen.', 'Your order was not sent. Please try again.');

/** The order was sent, and nobody knows what has become of it. */
export const isUnanswered = (failure: unknown): boolean =>
  hasNoAnswer(failure) && failure.config.method !== 'GET' && /\/orders(\/|$)/.test(failure.config.url);

/** Gateways say so when they have waited in vain. */
export const hasNoAnswer = (failure: unknown): failure is HttpError =>
  failure instanceof HttpError && [undefined, 502, 504].includes(failure.response?.status);
