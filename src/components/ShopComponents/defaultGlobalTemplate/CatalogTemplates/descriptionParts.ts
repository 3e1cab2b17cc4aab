/** How editors lay out the text of an information tile: with line breaks and double blanks. */

export interface DescriptionLine {
  text: string;
  isHeading?: boolean;
  /** The line is a link. */
  address?: string;
}

/** Paragraphs of lines. From the second paragraph on, the first line is its heading. */
export const descriptionParts = (description: string): DescriptionLine[][] =>
  description
    ? description
        .split('\n\n\n\n')
        .map((paragraph, index) =>
          paragraph.split('\n\n').flatMap((line, place) => lineParts(line, index > 0 && place === 0)),
        )
    : [];

/** "Ring til os  www.marvik.dk  alle dage": of several parts, the second is an address. */
function lineParts(line: string, isHeading: boolean): DescriptionLine[] {
  const parts = line.split('  ');
  if (parts.length === 1) return [{ text: line, isHeading }];
  return parts.map((text, index) => (index === 1 ? { text, address: `http://${text}` } : { text }));
}
