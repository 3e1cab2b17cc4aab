/** Says whether something happened too often of late; whoever asks too much has to wait. */
export function createLimit(times: number, milliseconds: number) {
  const seen = new Map<string, number[]>();
  const recent = (key: string): number[] => (seen.get(key) ?? []).filter((time) => time > Date.now() - milliseconds);
  return {
    isReached: (key: string): boolean => recent(key).length >= times,
    count(key: string): void {
      if (seen.size > 10_000) for (const old of seen.keys()) if (!recent(old).length) seen.delete(old);
      seen.set(key, [...recent(key), Date.now()]);
    },
    forget: (key: string): void => void seen.delete(key),
  };
}
