/** Ready-made reasons for refusing or deleting an order. The last one of each list stands for words of one's own. */
import { i18n } from '@/services/i18n';
import { getDocumentTitle } from '@/services/utils/pageTitle';

/**
 * Only the letters of `lundoReasons` for a single counter carry `onlyFor`; the other reasons leave
 * it out.
 */
export interface FixedReason {
  text: string;
  /** Which of a shop's counters the reason is for. */
  onlyFor?: string;
}

const { t } = i18n;
/**
 * Both lists build their keys on this path, as in
 * `admin.modalComponents.rejectOrderModal.deletionMessage.line1`.
 */
const texts = 'admin.modalComponents.rejectOrderModal';

/**
 * The texts are looked up at each call and not once on import. `line2` has to stay last, as the
 * place for one's own words.
 */
export function deletionReasons(): FixedReason[] {
  return (['line1', 'line2'] as const).map((line) => ({ text: t(`${texts}.deletionMessage.${line}`) }));
}

/**
 * Tenant 3 gets the four letters of `lundoReasons`, the others three translated reasons. Both
 * branches end with `ownWords`, since the last place is what marks it.
 */
export function rejectionReasons(tenantId: number): FixedReason[] {
  const line = (number: 1 | 2 | 3 | 4 | 5 | 6) => t(`${texts}.rejectionMessage.line${number}`);
  const ownWords = { text: line(6) };
  if (tenantId === 3) return [...lundoReasons(), ownWords];
  const otherDay = [line(1), line(2), `${line(3)} ${getDocumentTitle('')}.`].join('\n\t\t\t\t');
  return [{ text: otherDay }, { text: line(4) }, { text: line(5) }, ownWords];
}

/** As the customers' mails show it: every line indented, and the greeting after an empty one. */
function letter(lines: string[], greeting: string): string {
  // With five tabs written as >, `letter(['A'], 'B')` gives a line break, ">A", an empty line,
  // ">B" and a last line of ">" alone.
  const indent = '\t'.repeat(5);
  const written = (line: string) => `${indent}${line}\n`;
  return `\n${lines.map(written).join('')}\n${written(greeting)}${indent}`;
}

/**
 * Returns no entry for one's own words: `rejectionReasons` adds it behind these. The host is read
 * at each call, with its port if it has one.
 */
function lundoReasons(): FixedReason[] {
  // Customers order on the same site.
  const site = window.location.host;
  return [
    {
      onlyFor: 'Kun til brug i Delikatessen',
      text: letter(
        [
          'Mange tak for din bestilling. Vi er her i Delikatessen desværre nødsaget til at afvise den,',
          'da vi grundet mange ordrer Tovarel denne dag ikke kan tage flere ordrer ind.',
          'Vi beklager mange gange ulejligheden, og vi glæder os til at kunne stå for maden en anden dag.',
          'Inkluderede ordren også produkter fra bageren, som du stadig ønsker at bestille,',
          'er du velkommen til at ringe til din lokale Lundo for at høre, om der kan oprettes en',
          `ordre på disse – eller lægge en ny ordre på ${site}.`,
        ],
        'Venlig hilsen din lokale Delikatesse på vegne af Lundo Tovarel.',
      ),
    },
    {
      onlyFor: 'Kun til brug i bagerafdelingen',
      text: letter(
        [
          'Mange tak for din bestilling. Vi er her i Lundo bageren desværre nødsaget til at afvise den,',
          'da vi grundet mange ordrer Tovarel denne dag ikke kan tage flere ordrer ind. Vi beklager mange gange ulejligheden,',
          'og vi glæder os til at kunne stå for din mad en anden dag. Inkluderede ordren også produkter fra Delikatessen,',
          'som du stadig ønsker at bestille, er du velkommen til at ringe til din lokale Lundo for at høre,',
          `om der kan oprettes en ordre på disse – eller lægge en ny ordre på ${site}`,
        ],
        'Venlig hilsen din lokale Lundo bager på vegne af Lundo Tovarel.',
      ),
    },
    {
      text: letter(
        ['Kunden har ønsket at afbestille ordren, og dette har vi imødekommet.'],
        'Venlig hilsen Lundo Tovarel.',
      ),
    },
    {
      text: letter(
        [
          'Efter dialog med kunden er det i fællesskab besluttet at annullere ordren, da vi ikke kan levere det ønskede til ønsket tid.',
        ],
        'Venlig hilsen Lundo Tovarel.',
      ),
    },
  ];
}
