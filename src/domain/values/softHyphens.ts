/** What Danish names of food are put together with. A line is best broken before such a part. */
const parts =
  'bagt|bajer|betingelser|blomst|bolle|bord|bryst|brænder|brød|buffet|bunde|burger|carpaccio|chips|dressing|' +
  'fritter|frokost|frugt|fødsel|guide|kaffe|kage|kartof|lasagne|lavet|masse|mayonnaise|menu|mester|muffin|' +
  'mørbrad|pizza|plads|politik|postej|pølse|rørt|salat|sandwich|sauce|shake|snegl|sovs|specialitet|steg|stykke|' +
  'stænger|suppe|tallerken|toppe|tærte|tørre|varer';
/** Too short to be looked for within a word. */
const lastParts = 'dag(?:en)?|dip|fad|frit?|mad(?:der)?|ret(?:ter)?|saft|skal|skud|skål|stave|vand';
const joints = new RegExp(`${parts}|(?:${lastParts})$`, 'gi');
const shortestPart = 3;

const vowel = '[aeiouyæøå]';
const consonantsBetween = new RegExp(`(${vowel})([b-df-hj-np-tv-xz]+)(?=${vowel})`, 'gi');
/** What a Danish syllable can begin with. */
const onset = /(?:s[ptk]r|s[ptkhjlmnv]|ch|[bfgkp][lr]|[dtv]r|[gk]n|[dhkt]v|.)$/i;
const shortestEnd = 4;

const partSyllables = (word: string): string =>
  word.replace(consonantsBetween, (all, before: string, consonants: string, at: number) => {
    const [start] = onset.exec(consonants)!;
    const place = at + all.length - start.length;
    const isShort = place < shortestEnd || word.length - place < shortestEnd;
    return isShort ? all : `${before}${consonants.slice(0, -start.length)}\u00ad${start}`;
  });

/**
 * Long names with the places where they may be parted: kiosks have no dictionary for it. A browser shows the hyphen only
 * where it breaks the line. Syllables are parted where a word is long and has no parts that we know.
 */
export const softHyphens = (text: string): string =>
  text.replace(/[a-zæøåéü]{10,}/gi, (word) =>
    (word.slice(0, shortestPart) + word.slice(shortestPart).replace(joints, '\u00ad$&')).replace(
      /[^\u00ad]{12,}/g,
      partSyllables,
    ),
  );
