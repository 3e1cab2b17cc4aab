/** People of our own making, for orders and sign-ins. Nobody has these addresses. */
import type { CustomerDetails } from '@/domain/records/order';

const firstNames = [
  'Mette',
  'Søren',
  'Anne',
  'Lars',
  'Aisha',
  'Jens',
  'Kirsten',
  'Mikkel',
  'Ida',
  'Peter',
  'Sofie',
  'Omar',
  'Birgit',
  'Rasmus',
  'Louise',
  'Bent',
  'Freja',
  'Thomas',
  'Åse',
  'Magnus',
];
const lastNames = [
  'Sørensen',
  'Møller',
  'Holm',
  'Kjær',
  'Bæk',
  'Lund',
  'Dahl',
  'Østergaard',
  'Nygaard',
  'Winther',
  'Juhl',
  'Krogh',
  'Skov',
];

const plain = (name: string): string =>
  name.toLowerCase().replaceAll('æ', 'ae').replaceAll('ø', 'oe').replaceAll('å', 'aa');

/** Always the same person for the same number. */
export function customer(number: number): Required<Pick<CustomerDetails, 'name' | 'email' | 'telephone'>> {
  const first = firstNames[number % firstNames.length]!;
  const last = lastNames[(number * 7) % lastNames.length]!;
  return {
    name: `${first} ${last}`,
    email: `${plain(first)}.${plain(last)}@example.com`,
    telephone: String(20_000_000 + ((number * 1_237_411) % 70_000_000)),
  };
}
