const vowel = '[aeiouyæøå]';
const consonantsBetween = new RegExp(`(${vowel})([b-df-hj-np-tv-xz]+)(?=${vowel})`, 'gi');
/** What a Danish syllable can begin with. */
const onset = /(?:s[ptk]r|s[ptkjlmnv]|[bfgkp][lr]|[dtv]r|[gk]n|[dhkt]v|.)$/i;
const shortest = 4;

/**
 * Long names with the places where they may be parted: kiosks have no dictionary for it. A browser shows the hyphen only
 * where it breaks the line.
 */
export const softHyphens = (text: string): string =>
  text.replace(/[a-zæøåéü]{10,}/gi, (word) =>
    word.replace(consonantsBetween, (all, before: string, consonants: string, at: number) => {
      const [start] = onset.exec(consonants)!;
      const place = at + all.length - start.length;
      const isShort = place < shortest || word.length - place < shortest;
      return isShort ? all : `${before}${consonants.slice(0, -start.length)}\u00ad${start}`;
    }),
  );
