import { onScopeDispose, ref } from 'vue';
import type { Ref } from 'vue';

/** Why a press did nothing. It can be read for a while; a second press shows it as long again. */
export function useRefusal(): { refusal: Readonly<Ref<string>>; refuse: (text: string) => void } {
  const refusal = ref('');
  let clearing: ReturnType<typeof setTimeout> | undefined;
  onScopeDispose(() => clearTimeout(clearing));
  function refuse(text: string): void {
    clearTimeout(clearing);
    refusal.value = text;
    clearing = setTimeout(() => (refusal.value = ''), 4000);
  }
  return { refusal, refuse };
}
