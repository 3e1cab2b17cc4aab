/** "#ff8000" with opacity 0.5 -> "rgba(255, 128, 0, 0.5)"; nothing for what is no such colour. */
export function hexToRGB(colour: string, opacity = 1): string | undefined {
  const digits = colour.startsWith('#') ? colour.slice(1, 7) : colour;
  if (digits.length !== 6) return undefined;
  const parts = [0, 2, 4].map((start) => /^[\da-f]+/i.exec(digits.slice(start, start + 2))?.[0]);
  if (parts.includes(undefined)) return undefined;
  return `rgba(${parts.map((part) => parseInt(part!, 16)).join(', ')}, ${opacity})`;
}
