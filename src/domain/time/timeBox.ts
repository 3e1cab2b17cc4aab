import { tenantDataFactory } from '@/config/tenants';
import { Formats, TimeBox } from './box';
import type { Functional } from './functional';
import type { Zone } from './box';

export { Formats, TimeBox };
export type { Box, DateTime, Outcome, RunState } from './box';

/** An implementation of the time box that a caller brings along. */
export interface TimeBoxAlternative {
  impl: Functional;
  box: typeof TimeBox;
  Formats: typeof Formats;
}

export interface TimeBoxImpl extends TimeBoxAlternative {
  timebox: typeof TimeBox;
  /** The functions of one zone, such as that of the chosen shop. */
  helper(defaultZone: string): TimeBoxHelper;
}

export interface TimeBoxHelper {
  /** The application clock's present moment in the zone. */
  nowInTimeZone(zone?: Zone): TimeBox;
  /** The application clock's present moment in `toZone`, whatever `fromZone` is. */
  relativeNowInTimeZone(fromZone?: Zone, toZone?: Zone): TimeBox;
  // For callers outside.
  convertRelativeString(time: string, fromZone: Zone, toZone: Zone): TimeBox;
  convertRelativeStringToUtc(time: string, fromZone: Zone): TimeBox;
  isValidDateTime(value: TimeBox): boolean;
  exec<R>(value: TimeBox<R>): R;
}

const timeBoxHelper = (Type: typeof TimeBox, defaultZone: string): TimeBoxHelper => ({
  nowInTimeZone: (zone = defaultZone) => Type.now().convertTimezones(zone),
  relativeNowInTimeZone: (_fromZone, toZone = defaultZone) => Type.now().convertTimezones(toZone),
  convertRelativeString: (time, fromZone, toZone) => Type.convertRelativeString(time, fromZone, toZone),
  convertRelativeStringToUtc: (time, fromZone) => Type.convertRelativeStringToUtc(time, fromZone),
  isValidDateTime: (value) => value.valid().exec(),
  exec: (value) => value.exec(),
});

export interface TimeBoxChoice {
  implementation?: 'builtin' | 'alternative';
  tenantId?: number;
}

const builtin: TimeBoxAlternative = { impl: TimeBox.functional, box: TimeBox, Formats };

/** The built-in time box, unless the caller brings another one and the choice, or the tenant, asks for it. */
export function createTimeBoxImpl(choice: TimeBoxChoice = {}, alternative?: Partial<TimeBoxAlternative>): TimeBoxImpl {
  const chosen = alternative?.impl && asksForAlternative(choice) ? (alternative as TimeBoxAlternative) : builtin;
  return { ...chosen, timebox: chosen.box, helper: (defaultZone) => timeBoxHelper(chosen.box, defaultZone) };
}

function asksForAlternative({ implementation, tenantId }: TimeBoxChoice): boolean {
  const asked =
    implementation ??
    (tenantId && tenantDataFactory(tenantId).getTenantData({ withFeatureCheck: false })?.timeboxImplementation);
  return !asked || asked === 'alternative';
}
