/** When may an order be picked up: the one answer, for one catalog. */
import type { ProductCatalog } from '@/domain/catalog/productCatalog';
import { toDayNumber } from '@/domain/time/calendar';
import type { TimeBoxAlternative } from '@/domain/time/timeBox';
import type { PickupQuestion } from './pickupArguments';
import { checkQuestion, pickupConditions, rulesFor } from './pickupConditions';
import { describePickupDay, type PickupDay } from './pickupDay';
import { isClosingRule, pickupDayTest } from './pickupDays';
import { pickupRange } from './pickupTimes';

export interface PickupOperations {
  /**
   * The one answer for shop lists, menus, times to choose from and the server: day and time, with the hours that the
   * brand goes by.
   */
  getPickupDay(question: PickupQuestion): PickupDay;
}

export const pickupOperations = (
  catalog: ProductCatalog,
  timeboxAltImpl?: Partial<TimeBoxAlternative>,
): PickupOperations => {
  const { zone, boxFor, nowFor, orderRules, maxLeadDay } = pickupConditions(catalog, timeboxAltImpl);

  const getPickupDay = ({ shop, featureToggles, isAnyDayOpen, ...question }: PickupQuestion): PickupDay => {
    const { productSelections, product, tenantData, pickupDateTimeRules } = question;
    checkQuestion(question);
    const shopZone = shop?.shopTimeZone || zone;
    const now = nowFor(tenantData, shopZone);
    const today = now.toFormat('yyyy-MM-dd');
    const { date = today } = question;
    const hasOwnDates =
      tenantData.pickupHoursFrom !== 'datesOfShopApi' || featureToggles?.['useShopApiInCheckout'] === true;
    const shopData = hasOwnDates ? shop : { ...shop, shopWorkingHours: null };

    // What the kitchen has stopped since doesn't undo what staff have agreed on.
    const rules = isAnyDayOpen ? pickupDateTimeRules.filter((rule) => !isClosingRule(rule)) : pickupDateTimeRules;
    const concerned = product
      ? { products: [product], rules: rulesFor([product], rules, shop?.id) }
      : orderRules({ rules, selections: productSelections, shopId: shop?.id, ignoresParts: isAnyDayOpen });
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

  return { getPickupDay };
};
