import { onScopeDispose } from 'vue';
import { useRouter } from 'vue-router';

/** Tells whether staff have chosen another page that is still on its way: going anywhere now would hold them back. */
export function useDeparture(): () => boolean {
  const router = useRouter();
  let target: object | undefined;
  // One that was given up for the next may end after that has begun.
  const end = (to: object) => void (target === to && (target = undefined));
  const stops = [
    router.beforeEach((to) => void (target = to)),
    router.afterEach(end),
    router.onError((_failure, to) => end(to)),
  ];
  onScopeDispose(() => stops.forEach((stop) => stop()));
  return () => target !== undefined;
}
