const doubleTapMs = 350;

/** The second tap of a double tap must not hit what has come into the place of the first: nothing takes it. */
export function holdTaps(): void {
  const shield = document.createElement('div');
  shield.style.cssText = 'position: fixed; inset: 0; z-index: 2147483647';
  // The focus stays where it is.
  shield.addEventListener('mousedown', (event) => event.preventDefault());
  document.body.append(shield);
  setTimeout(() => shield.remove(), doubleTapMs);
}
