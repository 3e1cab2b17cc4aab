import type { BenchData } from './catalog';

export interface Measure {
  name: string;
  /** How many JSON round trips of the catalog it may take. */
  limit: number;
  run: () => unknown;
}

/** What each file in `measures` exports by default. */
export type CreateMeasures = (data: BenchData) => Measure[];
