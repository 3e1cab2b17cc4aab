/*
 * Lays a receipt out as plain text, each line independently, then adds up the line totals for a
 * closing row that leaves section headings out.
 */
import { formatPrice } from '@/domain/money/formatPrice';

interface PrintedLine {
  type?: string;
  name?: string;
  quantity?: number;
  price?: number;
  totalPrice?: number;
  unitType?: string;
  description?: '' | { text: string; depth?: number }[];
}

/** At most 45 blanks. */
const pad = (length: number): string => ' '.repeat(Math.min(Math.max(length, 0), 45));

/** A receipt as a text of fixed columns. */
export const printReceipt = (lines: readonly PrintedLine[]): string => {
  const total = lines.reduce((sum, { type, totalPrice = 0 }) => (type === 'Section' ? sum : sum + totalPrice), 0);
  // The 50 is cut to 45 by pad; with the five letters of "i alt" that makes 50, so the sum starts
  // after 55 characters, just like the line totals above it.
  return `${lines.map(printLine).join('')}${pad(5)}i alt${pad(50)}${formatPrice(total)}\n`;
};

const printLine = ({ type, name, quantity, price, totalPrice, unitType, description }: PrintedLine): string => {
  if (type === 'Section') return `${pad(5)}${name}\n`;
  const count = String(quantity);
  const unit = `á ${formatPrice(price)} pr. ${unitType}`;
  const items = (description || []).map(({ text, depth = 0 }) => `\n${pad(5)}${pad(2 * depth)}${text}`);
  return [
    `${count}${pad(5 - count.length)}${name}\n`,
    `${pad(5)}${unit}${pad(50 - unit.length)}${formatPrice(totalPrice)}\n`,
    ...(items.length ? [...items, '\n\n'] : []),
  ].join('');
};
