const doubleTapMs = 350;

/** A busy page may come to the second tap late, when the shield has gone: it still says which one it is. */
function dropSecond(event: MouseEvent): void {
  if (event.detail > 1) {
    event.preventDefault();
    event.stopPropagation();
  } else if (event.detail) removeEventListener('click', dropSecond, true);
}

/** The second tap of a double tap must not hit what has come into the place of the first: nothing takes it. */
export function holdTaps(): void {
  const shield = document.createElement('div');
  shield.style.cssText = 'position: fixed; inset: 0; z-index: 2147483647';
  // The focus stays where it is.
  shield.addEventListener('mousedown', (event) => event.preventDefault());
  shield.addEventListener('pointerdown', (event) => event.stopPropagation());
  document.body.append(shield);
  setTimeout(() => shield.remove(), doubleTapMs);
  addEventListener('click', dropSecond, true);
}
