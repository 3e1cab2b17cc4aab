/*
 * Turns rows of name, latitude and longitude, in degrees, into place records. The cast is needed
 * because each destructured cell is typed as string or number, so row order matters.
 */
import type { Position } from '@/platform/position';

export interface Place extends Position {
  name: string;
}

/** What the test map's search knows. */
export const places: readonly Place[] = [
  ['Aalborg', 57.048, 9.919],
  ['Aarhus', 56.157, 10.21],
  ['Esbjerg', 55.467, 8.452],
  ['Frederikshavn', 57.441, 10.537],
  ['Holbæk', 55.717, 11.713],
  ['København', 55.676, 12.568],
  ['Kolding', 55.49, 9.472],
  ['Odense', 55.396, 10.389],
  ['Ringkøbing', 56.09, 8.244],
  ['Rønne', 55.101, 14.701],
  ['Skanderborg', 56.035, 9.927],
  ['Viborg', 56.453, 9.402],
].map(([name, latitude, longitude]) => ({ name, latitude, longitude }) as Place);
