/** Leaves a picture of an element that goes: for half a second one sees what has left, and where. */
export function fadeOut(element: HTMLElement): void {
  if (!('animate' in element) || window.matchMedia('(prefers-reduced-motion: reduce)').matches) return;
  const picture = element.cloneNode(true) as HTMLElement;
  picture.inert = true;
  picture.style.overflow = 'hidden';
  element.before(picture);
  const ends = { maxHeight: 0, marginTop: 0, opacity: 0 };
  picture.animate([{ maxHeight: '240px', opacity: 1 }, ends], 500).onfinish = () => picture.remove();
}
