import type { Lack } from '@/domain/selections/lacks';

/** Brings the customer to the first thing that a dish still lacks, as the page has them, and names it. */
export function leadToLack(lacks: readonly Lack[]): string {
  const top = (section: HTMLElement) => section.getBoundingClientRect().top;
  const [first] = lacks
    .flatMap((lack) => {
      const section = lack.id && document.getElementById(lack.id);
      return section ? { lack, section } : [];
    })
    .sort((one, other) => top(one.section) - top(other.section));
  first?.section.scrollIntoView({ behavior: 'smooth' });
  first?.section.querySelector<HTMLElement>('input, select, textarea, button')?.focus({ preventScroll: true });
  const { name, sentence } = first?.lack ?? lacks[0]!;
  return [name, sentence].filter(Boolean).join(': ');
}
