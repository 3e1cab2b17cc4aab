/** When may an order be picked up: the questions that screens ask, answered for one catalog. */
import type { TenantConfig } from '@/config/tenants/tenantConfig';
import type { ProductCatalog } from '@/domain/catalog/productCatalog';
import { typeCheck } from '@/domain/errors/typeCheck';
import type { PickupDateTimeRule } from '@/domain/records/rules';
import type { ProductSelectionData } from '@/domain/records/selection';
import { apmDecorator, ApmType } from '@/domain/telemetry/apm';
import { toDayNumber } from '@/domain/time/calendar';
import { createTimeBoxImpl, type DateTime, type TimeBox, type TimeBoxAlternative } from '@/domain/time/timeBox';
import { getFilteredRules } from '@/domain/time/datePatterns';
import { departmentsOf, productIdOf, rootProducts } from '@/domain/selections/orderProducts';
import { mostLeadDays } from './leadDays';
import type {
  EarliestDateQuestion,
  PickupDateQuestion,
  PickupQuestion,
  PickupTimeQuestion,
  TimeOfDayQuestion,
} from './pickupArguments';
import { describePickupDay, type PickupDay } from './pickupDay';
import { pickupDayTest } from './pickupDays';
import { MINUTES_OF_DAY, minutesOf, pickupRange } from './pickupTimes';

export interface PickupOperations {
  /**
   * The one answer for shop lists, menus, times to choose from and the server: day and time, with the hours that the
   * brand goes by. The others look at a part of it.
   */
  getPickupDay(question: PickupQuestion): PickupDay;
  maxLeadDay(input: {
    productSelections: ProductSelectionData[];
    tenantData: TenantConfig;
    includeDisabled?: boolean;
    shopId?: string | null;
  }): number;
  canBePickedUp(question: PickupDateQuestion): boolean;
  canBePickedUpAtTime(question: PickupTimeQuestion): boolean;
  /** Null when no day of the coming year is free. */
  getEarliestPickupDate(question: EarliestDateQuestion): TimeBox | null;
  /** "HH:mm"; null when no time of the day is left. */
  getEarliestPickupTime(question: TimeOfDayQuestion): string | null;
  getLatestPickupTime(question: TimeOfDayQuestion): string | null;
}

const dayOf = (date: DateTime): number => toDayNumber(date.toFormat('yyyy-MM-dd'));
const timeOfDay = (date: DateTime): string => date.toFormat('HH:mm:ss.SSS');

const checkQuestion = (question: Omit<PickupDateQuestion, 'boxDate'>): void => {
  typeCheck.object.orFail(question.tenantData, 'tenantData');
  typeCheck.array.orFail(question.productSelections, 'productSelections');
  typeCheck.array.orFail(question.pickupDateTimeRules, 'pickupDateTimeRules');
};

export const pickupOperations = (
  catalog: ProductCatalog,
  timeboxAltImpl?: Partial<TimeBoxAlternative>,
): PickupOperations => {
  const zone = (catalog as ProductCatalog | null | undefined)?.pickupTimeZone;
  const boxFor = ({ tenantId }: TenantConfig) => createTimeBoxImpl({ tenantId }, timeboxAltImpl).box;
  const nowFor = (tenantData: TenantConfig, inZone = zone): DateTime =>
    boxFor(tenantData).now().convertTimezones(inZone).exec();

  const orderRules = (
    rules: PickupDateTimeRule[],
    selections: ProductSelectionData[],
    includeDisabled: boolean,
    shopId?: string | null,
  ) => {
    const products = rootProducts(catalog, selections, includeDisabled);
    const productIds = products.map(({ id }) => id);
    return { products, rules: getFilteredRules({ rules, productIds, departmentIds: departmentsOf(products), shopId }) };
  };

  const maxLeadDay: PickupOperations['maxLeadDay'] = (input) => {
    const { productSelections, tenantData, includeDisabled = false, shopId } = input;
    typeCheck.array.orFail(productSelections, 'productSelections');
    typeCheck.object.orFail(tenantData, 'tenantData');
    const products = productSelections.map((selection) => catalog.getProduct(productIdOf(selection), includeDisabled));
    return mostLeadDays(products, { tenantData, shopId, time: nowFor(tenantData).toFormat('HH:mm:ss') });
  };

  const dayTest = (question: Omit<PickupDateQuestion, 'boxDate'>, now: DateTime): ((day: number) => boolean) => {
    const { productSelections, tenantData, pickupDateTimeRules, includeDisabled = false, shopId = null } = question;
    checkQuestion(question);
    if (shopId !== null) typeCheck.string.orFail(shopId, 'shopId');
    return pickupDayTest({
      rules: orderRules(pickupDateTimeRules, productSelections, includeDisabled, shopId).rules,
      today: dayOf(now),
      currentYear: now.year,
      allowsToday: tenantData.allowOrderPickupSameDay === true,
      leadDays: () => maxLeadDay({ productSelections, tenantData, includeDisabled, shopId }),
    });
  };

  const canBePickedUp = ({ boxDate, ...question }: PickupDateQuestion): boolean =>
    dayTest(question, nowFor(question.tenantData))(dayOf(boxDate.convertTimezones(zone).exec()));

  const getEarliestPickupDate = ({ boxFromDate, products, ...question }: EarliestDateQuestion): TimeBox | null => {
    const from = boxFromDate.convertTimezones(zone);
    const start = from.exec();
    const now = nowFor(question.tenantData);
    const inAYear = now.plus({ years: 1 });
    const lastDay = dayOf(inAYear) - (timeOfDay(start) > timeOfDay(inAYear) ? 1 : 0);
    const isAllowed = dayTest({ ...question, productSelections: products }, now);
    const startDay = dayOf(start);
    for (let day = Math.max(startDay, dayOf(now)); day <= lastDay; day += 1) {
      if (isAllowed(day)) return day === startDay ? boxFromDate : from.add({ days: day - startDay });
    }
    return null;
  };

  /** The test for times (minutes since midnight) of the day of a date-time. */
  const timeTest = (question: Omit<PickupTimeQuestion, 'boxDate'>, date: DateTime, now: DateTime) => {
    const { productSelections, tenantData, shopData, pickupDateTimeRules, includeDisabled = false } = question;
    checkQuestion(question);
    if (shopData) {
      typeCheck.object.orFail(shopData, 'shopData');
      if (shopData.shopWorkingHours) typeCheck.array.orFail(shopData.shopWorkingHours, 'shopWorkingHours');
    }
    const range = pickupRange({
      ...orderRules(pickupDateTimeRules, productSelections, includeDisabled, shopData?.id),
      date: date.toFormat('yyyy-MM-dd'),
      currentYear: now.year,
      shopData,
      tenantData,
      ignoreOffset: question.ignoreOffset,
    });
    return (minutes: number): boolean => range !== null && minutes >= range.from && minutes <= range.to;
  };

  const getPickupDay = ({ shop, featureToggles, isAnyDayOpen, ...question }: PickupQuestion): PickupDay => {
    const { productSelections, tenantData, pickupDateTimeRules } = question;
    checkQuestion(question);
    const shopZone = shop?.shopTimeZone || zone;
    const now = nowFor(tenantData, shopZone);
    const today = now.toFormat('yyyy-MM-dd');
    const { date = today } = question;
    const hasOwnDates =
      tenantData.pickupHoursFrom !== 'datesOfShopApi' || featureToggles?.['useShopApiInCheckout'] === true;
    const shopData = hasOwnDates ? shop : { ...shop, shopWorkingHours: null };

    const concerned = orderRules(pickupDateTimeRules, productSelections, false, shop?.id);
    const isDayOpen = pickupDayTest({
      rules: concerned.rules,
      today: toDayNumber(today),
      currentYear: now.year,
      allowsToday: tenantData.allowOrderPickupSameDay === true,
      // What can't be bought any more is told elsewhere: it must not keep the basket from having a day.
      leadDays: () => maxLeadDay({ productSelections, tenantData, includeDisabled: true, shopId: shop?.id }),
    });
    return describePickupDay({
      isOpen: isAnyDayOpen || isDayOpen(toDayNumber(date)),
      midnight: boxFor(tenantData).fromDateTimeString(date, '00:00', shopZone).exec(),
      now,
      shop: shopData,
      tenantData,
      rangeOf: (ignoreOffset) =>
        pickupRange({ ...concerned, date, currentYear: now.year, shopData, tenantData, ignoreOffset }),
    });
  };

  const canBePickedUpAtTime = ({ boxDate, ...question }: PickupTimeQuestion): boolean => {
    const date = boxDate.convertTimezones(zone).exec();
    const now = nowFor(question.tenantData);
    const isAllowed = timeTest(question, date, now);
    return (question.includePastTimes === false || date >= now) && isAllowed(minutesOf(date));
  };

  /** Steps in minutes of the day: steps of the instant would never leave the hour that the clock shows twice. */
  const findTime = (
    question: TimeOfDayQuestion,
    start: TimeOfDayQuestion['time'],
    direction: 1 | -1,
  ): string | null => {
    const { boxDate, products, includePastTimes } = question;
    const { hour, minute } = start!;
    const date = boxDate.convertTimezones(zone).exec();
    const now = nowFor(question.tenantData);
    const isAllowed = timeTest({ ...question, productSelections: products }, date, now);
    const step = direction * question.tenantData.pickupDateTimeMinutesRange;
    for (let time = Number(hour) * 60 + Number(minute); time >= 60 && time < MINUTES_OF_DAY; time += step) {
      if (!isAllowed(time)) continue;
      const candidate = date.set({ hour: Math.floor(time / 60), minute: time % 60, second: 0, millisecond: 0 });
      // In spring the clock skips an hour, which nobody can keep.
      if (minutesOf(candidate) !== time) continue;
      if (includePastTimes === false || candidate >= now) return candidate.toFormat('HH:mm');
    }
    return null;
  };

  const timed = <Args extends unknown[], Result>(apmLabel: string, operation: (...args: Args) => Result) =>
    apmDecorator(operation, { apmLabel, apmType: ApmType.PURE_FUNCTION });

  return {
    getPickupDay,
    maxLeadDay,
    canBePickedUp: timed('OrderMgrCanBePickedUp', canBePickedUp),
    canBePickedUpAtTime: timed('OrderMgrCanBePickedUpAtTime', canBePickedUpAtTime),
    getEarliestPickupDate: timed('OrderMgrGetEarliestPickupDate', getEarliestPickupDate),
    getEarliestPickupTime: timed('OrderMgrGetEarliestPickupTime', (question: TimeOfDayQuestion) =>
      findTime(question, question.time ?? question.tenantData.defaultPickupStartTime, 1),
    ),
    getLatestPickupTime: (question) =>
      findTime(question, question.time ?? question.tenantData.defaultPickupEndTime, -1),
  };
};
