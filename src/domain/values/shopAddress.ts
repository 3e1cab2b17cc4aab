import type { ShopAddress } from '@/domain/records/shop';

/** The address as one text, as a basket and its order keep it: street, post code and city on lines of their own. */
export const addressInLines = ({ street, zip, city }: ShopAddress): string =>
  [`${street},`, zip, city].map((line) => `\n\t\t\t\t${line}`).join('');

/** Street, then post code and city, of such a text. Streets have commas, too: "Torvet 3, st.". */
export const addressLines = (address = ''): string[] =>
  address
    .split(/,(?=[^,]*$)/)
    .map((line) => line.replace(/\s+/g, ' ').trim())
    .filter(Boolean);
