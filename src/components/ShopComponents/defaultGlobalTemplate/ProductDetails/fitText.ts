/**
 * A text that is too long, cut to so many lines, of which the last has at most so many letters. A text whose length is
 * a multiple of the line's stays: it may be that many full lines.
 */
export function fitText(text: string, lineLength: number, lineLimit: number): string {
  if (text.length <= lineLength || text.length % lineLength === 0) return text;
  const lines = text.split('\n').slice(0, lineLimit);
  return [...lines.slice(0, -1), lines.at(-1)!.slice(0, lineLength)].join('\n');
}
