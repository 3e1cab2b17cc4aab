import { onBeforeUnmount, onMounted } from 'vue';

/** The browser's "back" leads to the step before, where steps have no address of their own. */
export function useBackStep(decreaseStep: () => void): void {
  // The router finds its own marks in the entry's state, and takes it for a page it knows.
  const stay = () => history.pushState(history.state, '', location.href);
  function goBack(): void {
    decreaseStep();
    stay();
  }
  onMounted(() => {
    stay();
    window.addEventListener('popstate', goBack);
  });
  onBeforeUnmount(() => window.removeEventListener('popstate', goBack));
}
