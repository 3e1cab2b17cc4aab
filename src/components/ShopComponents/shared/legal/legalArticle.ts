/** Legal texts are data: lawyers read and change them, and several screens show them. */
export interface LegalArticle {
  title: string;
  sections: LegalSection[];
}

export interface LegalSection {
  /** None for what stands before the first heading. */
  title?: string;
  text: LegalParagraph[];
  /** Belongs to the section before it. */
  isPart?: boolean;
}

/** A list is shown with bullets. "[text](address)" is a link. */
export type LegalParagraph = string | string[];

interface NumberedSection extends LegalSection {
  title: string;
  parts?: LegalSection[];
}

const gap = '\u00a0'.repeat(4);

/** Puts the numbers before the titles: "1.", and "1.1" for the parts of a section. */
export const numbered = (sections: NumberedSection[]): LegalSection[] =>
  sections.flatMap(({ title, text, parts = [] }, index) => [
    { title: `${index + 1}.${gap}${title}`, text },
    ...parts.map((part, place) => ({
      ...part,
      title: part.title && `${index + 1}.${place + 1}${gap}${part.title}`,
      isPart: true,
    })),
  ]);

export const mailLink = (address: string): string => `[${address}](mailto:${address})`;

/** What a paragraph is made of; a piece with an address is a link. */
export function piecesOf(paragraph: string): { text: string; address?: string }[] {
  const found = paragraph.matchAll(/\[([^\]]+)\]\(([^)]+)\)|[^[]+|\[/g);
  return [...found].map(([all, text, address]) => ({ text: text ?? all, address }));
}
