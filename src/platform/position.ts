/** Decimal degrees. */
export interface Position {
  latitude: number;
  longitude: number;
}

/** Asks the device where it is. Rejects when the user refuses, and where there is no such service. */
export const devicePosition = (): Promise<Position> =>
  new Promise((resolve, reject) => {
    if (!navigator.geolocation) return reject(new Error('This device tells no position.'));
    navigator.geolocation.getCurrentPosition(({ coords }) => resolve(coords), reject, { enableHighAccuracy: true });
  });
