import { computed, reactive, ref } from 'vue';
import { sumOf, toOere } from '@/domain/money/amounts';
import { formatPriceZero } from '@/domain/money/formatPrice';
import { useRecords } from '../kit/list/useRecords';
import type { RecordState } from '../kit/list/useRecords';

/** What was sold, a row for each order or for each line of it. */
export interface Sold {
  totalPrice: number;
  /** What the shop keeps of it, where the server tells: nothing of a rejected order, and no deposit. */
  turnover?: number;
}

export interface Statistics<Row> {
  readonly state: RecordState;
  /** Filters from its third letter on. */
  search: string;
  readonly rows: readonly Row[];
  /** Kroner, of the rows that are shown. */
  readonly turnover: number;
  reload: () => Promise<void>;
}

/** Loads the rows once. A search looks for its text as it stands in one of the fields, or over the end of one and the next. */
export function useStatistics<Row extends Sold>({
  load,
  searchIn,
}: {
  load: () => Promise<readonly Row[]>;
  searchIn: readonly (keyof Row)[];
}): Statistics<Row> {
  const list = useRecords<{ row: Row; text: string }>({
    load: async () =>
      (await load()).map((row) => ({
        row,
        text: searchIn
          .map((field) =>
            field === 'totalPrice' ? `${row.totalPrice} ${formatPriceZero(row.totalPrice)}` : row[field],
          )
          .join(' ')
          .toLowerCase(),
      })),
  });
  const search = ref('');
  const rows = computed(() => {
    const wanted = search.value.toLowerCase();
    const found = wanted.length > 2 ? list.records.filter(({ text }) => text.includes(wanted)) : list.records;
    return found.map(({ row }) => row);
  });
  return reactive({
    state: computed(() => list.state),
    search,
    rows,
    turnover: computed(() => sumOf(rows.value, ({ turnover, totalPrice }) => toOere(turnover ?? totalPrice)) / 100),
    reload: list.reload,
  }) as Statistics<Row>;
}
