/*
 * Tests the removal of scripts as a plain string function, then the preview that waits for a pause
 * in typing, with faked timers driving the wait.
 */
import { mount } from '@vue/test-utils';
import { afterEach, expect, it, vi } from 'vitest';
import MarketingCardPreview from './MarketingCardPreview.vue';
import { withoutScripts } from './withoutScripts';

afterEach(() => void vi.useRealTimers());

// The last case needs two passes: taking out the inner `<script></script>` joins `<scr` and `ipt>`
// into a new element.
it.each([
  ['<b>Ny</b><SCRIPT>a</script>!', '<b>Ny</b>!'],
  ['<script>\na</script>1<script src="x"></script>2', '12'],
  ['a<script src="x"> b', 'asrc="x"> b'],
  ['<scr<script></script>ipt>a</script>b', 'b'],
])('takes the scripts out of %j', (template, clean) => expect(withoutScripts(template)).toBe(clean));

it('draws a card once, when its writer pauses, and hands back a text that it had to clean', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const preview = mount(MarketingCardPreview, { props: { template: '<b>Et</b>', aspectRatio: '8T5' } });
  const isDrawn = (text: string) => vi.waitFor(() => expect(preview.text()).toBe(text));
  await isDrawn('Et');
  await preview.setProps({ template: '<b>To</b>' });
  // The second change restarts the wait: after 2800 ms in all, too little has passed since `Tre`,
  // and `To` is never drawn.
  vi.advanceTimersByTime(1400);
  await preview.setProps({ template: '<b>Tre</b>' });
  vi.advanceTimersByTime(1400);
  await isDrawn('Et');
  vi.advanceTimersByTime(100);
  await isDrawn('Tre');

  await preview.setProps({ template: '<b>Fire</b><script>a</script>' });
  vi.advanceTimersByTime(1500);
  expect(preview.emitted('template-clearing')).toEqual([['<b>Fire</b>']]);
  await isDrawn('Tre');
});
