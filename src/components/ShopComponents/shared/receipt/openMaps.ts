import { phone } from '@/platform/phone';

const schemes: Record<string, string> = { ios: 'maps://?q=', android: 'geo:0,0?q=' };

/** What shows a place, longitude first, in the phone's own maps. Nothing outside the phone app, or without a place. */
export function mapsOpener(place?: readonly [longitude: number, latitude: number] | null): (() => void) | undefined {
  const scheme = schemes[phone.platformId.toLowerCase()];
  if (!scheme || !place) return undefined;
  const [longitude, latitude] = place;
  return () => phone.openExternal(`${scheme}${latitude}, ${longitude}`, ['maps:', 'geo:']);
}
