import { isOn, type Flag } from '@/domain/values/flag';

export interface VatRate {
  countryName: string;
  countryCode: string;
  /** Percent. */
  vatRate: number;
}

/** The last entry stands for every country that is not listed. */
export const VAT_RATES: readonly VatRate[] = [
  { countryName: 'Denmark', countryCode: 'DK', vatRate: 25 },
  { countryName: 'Greenland', countryCode: 'GL', vatRate: 0 },
  { countryName: '', countryCode: '', vatRate: 25 },
];

const DEFAULT_RATE = VAT_RATES[VAT_RATES.length - 1]!;

export const vatCalculator = () => ({
  /** For callers outside. */
  getVatRates: (): readonly VatRate[] => VAT_RATES,

  getVatRate: (countryCode?: string | null): VatRate =>
    VAT_RATES.find((rate) => rate.countryCode === countryCode) ?? DEFAULT_RATE,

  /** The VAT of a price, unrounded: held in it (`included`) or to be added to it. */
  calculateTotalVat: (price: number, vatRate: number, included: Flag<'included'> = false): number => {
    const factor = 1 + vatRate / 100;
    return isOn(included, 'included') ? price - price / factor : price * factor - price;
  },
});
