/** Why customers could not begin or complete a dish, or would not be asked what staff let them choose. */
import { isDeepStrictEqual } from 'node:util';
import { templatesOf } from '@/config/tenants/tenantIds';
import type { TenantId } from '@/config/tenants/tenantIds';
import { conditionOf, hasBoxes, missingOf } from '@/domain/catalog/questions';
import { countsUnits } from '@/domain/catalog/soldOut';
import type { ProductConfiguration, ProductGroupRecord, ProductRecord } from '@/domain/records/catalog';
import { initialGroups } from '@/domain/selections/createSelection';
import { isMainOfMenu, mainIsNeeded, screensOf } from '@/domain/tiles/screens';
import type { Screens } from '@/domain/tiles/screens';
import { isMenu } from '@/domain/tiles/tileItems';
import { friendlyRefusal } from '../refusal';

/**
 * The two languages in the order in which `friendlyRefusal` takes them, so a fault can be spread
 * into its arguments after the status.
 */
type Fault = readonly [danish: string, english: string];

/**
 * What is broken already is mended piece by piece: refused is only what a change breaks. `sources` are products that have
 * the part that is added: a copy may be as broken as what it was made of.
 */
export function refuseFaults(
  changed: ProductRecord,
  before: ProductRecord,
  tenantId: TenantId,
  sources: readonly ProductRecord[] = [],
): void {
  // Checked apart from the other faults, and before them: a menu that had its main dish may not
  // lose the group for it, whatever else is right.
  const hadMain = before.groups?.some((group) => isMainOfMenu(group, before, templatesOf(tenantId)));
  const hasMain = changed.groups?.some(({ appearance }) => appearance === 'single');
  if (hadMain && !hasMain) throw friendlyRefusal(409, ...mainIsNeeded);
  // Whoever mends a product may rename it and its parts, so a fault is known by their ids.
  const keysOf = (product: ProductRecord) => faultsOf(namedById(product), tenantId).map(([danish]) => danish);
  // The Danish sentence serves as the key. With ids in place of names, it tells which part has
  // which fault, so a product that was already broken can still be saved as long as no new
  // sentence turns up.
  const known = new Set([before, ...sources].flatMap(keysOf));
  // `faultsOf` runs the same checks in the same order whatever the names are, so a place in the
  // keys is also the place of the sentence with the real name. With keys [a, b] and only a known,
  // place is 1, and the second fault is told.
  const place = keysOf(changed).findIndex((key) => !known.has(key));
  if (place < 0) return;
  throw friendlyRefusal(
    400,
    ...(isMenu(changed) === isMenu(before) ? faultsOf(changed, tenantId)[place]! : betweenMenus),
  );
}

/**
 * Makes a renamed copy and leaves the product as it was. Only the product, its configurations and
 * its groups are renamed, not the choices inside them.
 */
const namedById = (product: ProductRecord): ProductRecord => {
  const rename = <Part extends { id: string }>(part: Part) => ({ ...part, name: part.id });
  const { configurations, groups } = product;
  return { ...rename(product), configurations: configurations?.map(rename), groups: groups?.map(rename) };
};

type Part = ProductConfiguration | ProductGroupRecord;

/** But for its name, and for the option that it shows with: a copied product has options of its own. */
export function isCopy(part: Part, source: Part): boolean {
  // The key is set to undefined on both sides, not removed from one, because `isDeepStrictEqual`
  // tells a missing key from an undefined one.
  const optionsOf = ({ options }: Part) => ({ ...options, showIfConfigurationOptionSelected: undefined });
  // A product inside a group may refer to another by `id_ref`, which then counts as its id. A
  // configuration has no products and gives an empty list, which passes the last test below.
  const idsOf = (one: Part) => ('products' in one ? one.products.map(({ id, id_ref }) => id_ref ?? id) : []);
  const offered = idsOf(source);
  // A copy may offer less than its source but nothing new: of a source with a, b and c, a part
  // with a and c is a copy, one with a and d is not.
  return (
    part.appearance === source.appearance &&
    isDeepStrictEqual(optionsOf(part), optionsOf(source)) &&
    idsOf(part).every((id) => offered.includes(id))
  );
}

/**
 * Told in place of the particular fault when a change that breaks something also makes a menu of
 * the product, or the reverse.
 */
const betweenMenus: Fault = [
  'Varen kan ikke flyttes til den afdeling: Kunderne vælger på en anden måde i menuer og ville ikke blive spurgt om alt.',
  'The product can’t move to that department: customers choose in another way in menus, and would not be asked it all.',
];

/** The first is the one to tell. */
export function faultsOf(product: ProductRecord, tenantId: TenantId): Fault[] {
  // Missing parts count as empty lists, so a plain product without choices has no faults from
  // them. The order of the checks below matters: `refuseFaults` tells the first new fault, and
  // finds it by its place.
  const { configurations = [], groups = [], options } = product;
  const screens = screensOf(product, templatesOf(tenantId));
  return [
    ...listFaults(product.name, options, 'deliveryMethodIndex', 'leadTimesShopSpecific'),
    ...configurations.flatMap((configuration) => faultsOfConfiguration(configuration, screens)),
    ...groups.flatMap((group) => faultsOfGroup(group, product, screens)),
    ...conditionFaults(product),
  ];
}

/** As the forms call those that can be chosen there. */
const appearances: Record<string, string> = {
  amount: 'Amount',
  checklist: 'Checklist',
  radiobuttons: 'Radio buttons',
  switches: 'Switches',
  textarea: 'Text-area',
};

/**
 * Gives a list of one or none, ready to be spread. The sentences are built before the call even
 * when nothing is wrong, so whatever they contain must work for a healthy product too.
 */
const when = (isFaulty: boolean, ...fault: Fault): Fault[] => (isFaulty ? [fault] : []);

/**
 * Null and a missing value pass; only a value of another kind, such as the text “1,2”, is a fault.
 */
const listFaults = (name: string, options: object | undefined, ...keys: string[]): Fault[] =>
  keys.flatMap((key) => {
    const value = (options as Record<string, unknown> | undefined)?.[key];
    return when(
      value != null && !Array.isArray(value),
      `“${name}”: “${key}” skal være en liste. Tom skrives den [].`,
      `“${name}”: “${key}” must be a list. An empty one is written [].`,
    );
  });

/** No screen of the brand shows it. */
function controlFaults(name: string, appearance: string, known: readonly string[]): Fault[] {
  // An appearance without a label is shown by its raw name. In the advice such ones are left out:
  // `single` can be known to the screens and still not be suggested.
  const own = appearances[appearance] ?? appearance;
  const others = known.flatMap((one) => appearances[one] ?? []);
  const oneOf = (language: string) => new Intl.ListFormat(language, { type: 'disjunction' }).format(others);
  return when(
    !known.includes(appearance),
    `Kunderne kan ikke vælge i “${name}”, når den vises som “${own}”. Brug ${oneOf('da')}.`,
    `Customers can’t choose in “${name}” while it is shown as “${own}”. Use ${oneOf('en')}.`,
  );
}

/**
 * `most` is the highest number of choices that can be made. If something is missing even then, no
 * customer could complete the part.
 */
const boundFaults = (name: string, asked: Part, most: number): Fault[] =>
  when(
    missingOf(asked, most) > 0,
    `“${name}” kræver flere valg, end der kan vælges.`,
    `“${name}” needs more choices than can be made.`,
  );

/**
 * Works out how many choices customers can make in the group, and whether it has a usual choice,
 * then sets these against what the group demands. A hidden group is spared the check of its
 * appearance, but must be satisfied by its usual choice alone.
 */
function faultsOfGroup(group: ProductGroupRecord, product: ProductRecord, screens: Screens): Fault[] {
  const { appearance, options = {}, products } = group;
  const { allowMultipleSelection, defaultSelected, isHidden, maxQuantity } = options;
  // The group may be nameless, and then the sentence uses its description, its type, or plain
  // “Gruppen”.
  const name = group.name || String(options['description'] || options.groupType || 'Gruppen');
  // In a menu, such a checklist is treated as a choice of one, like radio buttons, although it
  // looks like boxes.
  const isTicked = appearance === 'checklist' && !allowMultipleSelection && screens.isOfMenu;
  const takesOne = isTicked || ['radiobuttons', 'single'].includes(appearance);
  const offered = takesOne ? Math.min(products.length, 1) : products.length;
  // Five products with radio buttons give 1, and a checklist that allows several gives 5. Where
  // units are counted, the same product can be taken again, so there is no upper end, unless the
  // group is empty: then it stays 0. A `maxQuantity` above 0 lowers the result further down; 0 or
  // none sets no limit.
  const most = countsUnits(group, product) && offered ? Infinity : offered;
  // One unit is enough for one dish only.
  const hasUsual = Boolean(
    defaultSelected && !(countsUnits(group, product) && options.groupQuantityPerProductQuantity),
  );
  return [
    ...listFaults(name, conditionOf(group), 'deliveryMethodIndex'),
    ...(isHidden ? [] : controlFaults(name, appearance, screens.groups)),
    ...when(
      Boolean(isHidden) && missingOf(group, Number(hasUsual)) > 0,
      `“${name}” kræver et valg, men er skjult for kunderne. Vis gruppen, eller fjern “Min Quantity”.`,
      `“${name}” needs a choice, but is hidden from customers. Show the group, or remove “Min Quantity”.`,
    ),
    ...when(
      appearance === 'single' && !products.some(({ id, id_ref }) => (id_ref ?? id) === defaultSelected),
      `Vælg menuens hovedret i “${name}” (Default Selected).`,
      `Choose the main dish of the menu in “${name}” (Default Selected).`,
    ),
    // It has one of them in any case, and its tile names the price.
    ...when(
      isTicked && !isHidden && !defaultSelected,
      `Vælg det i “${name}”, som menuen har, når kunden ikke vælger andet (Default Selected).`,
      `Choose what the menu has of “${name}” unless customers choose something else (Default Selected).`,
    ),
    ...boundFaults(name, group, Math.min(most, maxQuantity || Infinity)),
  ];
}

/**
 * Goes from the form of the options to their meaning: first whether the lists are lists, then
 * whether there are choices at all, then ids, defaults and numbers. Each stage relies on the one
 * before.
 */
function faultsOfConfiguration(configuration: ProductConfiguration, screens: Screens): Fault[] {
  const { appearance, options } = configuration;
  const name = configuration.name || 'Valgmuligheden';
  // Some hold a plain list of choices.
  if (!options || Array.isArray(options)) return [];
  const { defaultSelected, defaultSelectedArray, maxQuantity } = options;
  // Used twice: for an empty default, and for one that is not among the choices.
  const noDefault: Fault = [
    `Skriv id’et på den mulighed i “${name}”, der er valgt på forhånd (Default Selected).`,
    `Write the id of the option of “${name}” that is chosen at first (Default Selected).`,
  ];
  const unreadable = [
    ...listFaults(name, options, 'options', 'defaultSelectedArray'),
    ...when((defaultSelected as unknown) === '', ...noDefault),
  ];
  const choices = options.options ?? [];
  // The checks below call `map` and `some` on these values, which would throw on a text. So the
  // faults of form are told alone, and the rest once they are mended.
  if (unreadable.length) return unreadable;
  if (!choices.length) {
    // Without choices, only switches are at fault; other appearances, such as a text-area, may
    // have none.
    return when(
      appearance === 'switches',
      `Skriv, hvad der kan vælges i “${name}” (options).`,
      `Write what can be chosen in “${name}” (options).`,
    );
  }

  const isTicked = hasBoxes(configuration);
  // A menu must have something chosen from the start, and so must a configuration that has a
  // `defaultSelectedArray`. Elsewhere a default may be missing, but one that is given must exist.
  const needsDefault = screens.isOfMenu || Boolean(defaultSelectedArray);
  const places = choices.map((_, place) => place);
  // Ids are compared as text, so 0 and “0” are the same. A choice without an id becomes an empty
  // text, which counts as unknown below.
  const ids = choices.map((choice) => String(choice?.id ?? ''));
  // Switches must be numbered by their place: “0”, “1” passes, “1”, “2” does not. For the others,
  // any id that isn't empty will do. Boxes are excused from both this and the test for duplicates,
  // as their defaults go by place.
  const areIdsKnown = ids.every((id, place) => (appearance === 'switches' ? id === String(place) : id));
  const areUnlike = new Set(ids).size === ids.length;
  return [
    ...controlFaults(name, appearance, screens.configurations),
    ...when(
      screens.isOfMenu && options['appearanceType'] !== 'tile',
      `En menu spørger kun om sin størrelse. Skriv “tile” som Appearance Type i “${name}”.`,
      `A menu asks for its size only. Write “tile” as the Appearance Type of “${name}”.`,
    ),
    ...when(
      choices.some((choice) => !choice?.name) || (!isTicked && !(areIdsKnown && areUnlike)),
      `Mulighederne i “${name}” skal have et navn og hver sit id: 0, 1, 2 …`,
      `The options of “${name}” need a name, and an id each: 0, 1, 2 …`,
    ),
    ...when(
      !isTicked && (needsDefault || defaultSelected != null) && !ids.includes(String(defaultSelected)),
      ...noDefault,
    ),
    ...when(
      defaultSelectedArray?.some((place) => !places.includes(place)) ?? false,
      `“${name}”: “defaultSelectedArray” er de valgte muligheders pladser, talt fra 0, altså [0, 1].`,
      `“${name}”: “defaultSelectedArray” has the places of the chosen options, counted from 0, as in [0, 1].`,
    ),
    ...boundFaults(name, configuration, Math.min(isTicked ? choices.length : 1, maxQuantity || Infinity)),
  ];
}

/** A group may belong to one option of a configuration. */
function conditionFaults(product: ProductRecord): Fault[] {
  try {
    // Called only to see whether it throws, as it does for a condition that can't be met; the
    // groups it returns are not used. Any error ends in the one sentence below, which names no
    // group.
    initialGroups(product);
    return [];
  } catch {
    return [
      [
        'En gruppe vises kun ved et valg, som varen ikke har, eller hvor intet er valgt på forhånd.',
        'A group shows with a choice only that the product lacks, or of which nothing is chosen at first.',
      ],
    ];
  }
}
