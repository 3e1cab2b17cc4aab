/** The blocks of the product form, and what stands in each. */
import { appconfig } from '@/config/appconfig';
import { ProductMgr } from '@/domain/catalog/productMgr';
import { DeliveryMethod, getDeliveryMethodKeys } from '@/domain/delivery/deliveryMethod';
import type { Department, ProductOptions } from '@/domain/records/catalog';
import { i18n } from '@/services/i18n';
import { CONFIGURATION_STATE_TYPE } from '@/services/utils/steps';
import type { Field, Section } from '../kit/form/fields';
import type { Choice } from '../kit/pick/choices';
import { isFeatureActive as has, isFeatureActiveInBeta as hasInBeta } from './features';
import OverwrittenSteps from './OverwrittenSteps.vue';
import { pointOfSaleFields } from './pointOfSale';
import ProductOverrides from './ProductOverrides.vue';
import type { ProductDraft } from './productRecord';
import ShopLeadTimes from './ShopLeadTimes.vue';

const { t } = i18n;
/**
 * Start of the translation keys: the price label is looked up as admin.products.productForm.price.
 * Keys from elsewhere, such as the delivery methods, are written out in full.
 */
const form = 'admin.products.productForm';

type ProductField = Field<ProductDraft>;
type ProductSection = Section<ProductDraft>;
/**
 * The feature is checked while the list is built, and without it the fields are not in the list at
 * all. A hidden rule, by contrast, is a function that is given the draft. Several fields can be
 * passed at once, so that a switch and the fields that depend on it come and go together.
 */
const onlyWith = (feature: string, ...fields: ProductField[]): ProductField[] => (has(feature) ? fields : []);

/** Sold on its own, and not only as a part of others: it has much more to say. */
const isRoot = (draft: ProductDraft): boolean => draft.canBeInRootOfProductSelection === true;
/**
 * Anything but true makes a part, so a product where the value is missing or null also loses the
 * blocks for root products.
 */
const isPart = (draft: ProductDraft): boolean => !isRoot(draft);

/**
 * Groups the blocks under four keys for the form to place. The stored draft is needed only for the
 * rule on EAN and PLU; leaving it out means that the product counts as not having both.
 */
export function productSections(draft: ProductDraft, departments: readonly Department[], stored?: ProductDraft) {
  return {
    flags: flagSections(),
    texts: textSections(),
    data: dataSections(draft, departments, stored),
    wide: wideSections(),
  };
}

/** What decides where a product is sold and listed. */
const flagSections = (): ProductSection[] =>
  appconfig.isBetaMode()
    ? [
        {
          title: t(`${form}.status`),
          fields: [
            { kind: 'switch', path: 'canBeInRootOfProductSelection', label: t(`${form}.rootProduct`) },
            { kind: 'switch', path: 'isListedOnAdmin', label: t(`${form}.listedAdmin`) },
            { kind: 'switch', path: 'verifiedForSale', label: t(`${form}.verifiedSale`) },
          ],
        },
      ]
    : [];

/**
 * Tenant 100 gets other words here, not other fields. The first block has no hidden rule of its
 * own: a part keeps its description there and loses only the heading above it.
 */
function textSections(): ProductSection[] {
  const isVorlen = appconfig.tenantId === 100;
  return [
    {
      title: t(isVorlen ? `${form}.textField1HeaderVorlen` : `${form}.textField1Header`),
      fields: [
        ...onlyWith('descriptionTitle', {
          kind: 'text',
          path: 'descriptionTitle',
          label: t(`${form}.textHeading`),
          limit: 60,
          hidden: isPart,
        }),
        {
          kind: 'area',
          path: 'description',
          label: t(isVorlen ? `${form}.textDescription` : `${form}.textBody`),
          limit: 400,
        },
      ],
    },
    {
      title: t(`${form}.s1TextHeader`),
      // This decides only what is shown. getPayload picks descriptionShort from the draft whether
      // the block is hidden or not.
      hidden: (draft) => isPart(draft) || !has('descriptionShort'),
      fields: [{ kind: 'area', path: 'descriptionShort', label: t(`${form}.textBody`), limit: 90 }],
    },
    {
      title: t(`${form}.productDescription`),
      hidden: (draft) => isPart(draft) || !has('details'),
      fields: [{ kind: 'area', path: 'details', label: t(`${form}.detailsText`) }],
    },
    {
      title: t(`${form}.infoBoxes`),
      // The extra boxes are edited as a list. toDraft wraps a single stored string into one, and
      // getPayload drops the empty entries again.
      hidden: (draft) => isPart(draft) || !has('infoBox'),
      folded: true,
      fields: [
        { kind: 'area', path: 'options.customLeadTimeMessage', label: t(`${form}.customLeadTimeMessageHeader`) },
        { kind: 'area', path: 'options.customMinQuantityMessage', label: t(`${form}.customMinQuantityMessageHeader`) },
        { kind: 'area', path: 'options.customColdFoodMessage', label: t(`${form}.customColdFoodMessageHeader`) },
        {
          kind: 'texts',
          path: 'options.extraInfoBoxes',
          label: t(`${form}.extraInfoboxHeader`),
          addText: t(`${form}.addInfoBox`),
        },
      ],
    },
  ];
}

/**
 * The label of the status switch is read from the draft here, while the hidden rules are
 * functions. The label therefore matches the switch only if the sections are built again after
 * isActive changes.
 */
const dataSections = (
  draft: ProductDraft,
  departments: readonly Department[],
  stored: ProductDraft | undefined,
): ProductSection[] => [
  {
    title: t(`${form}.productStatusHeader`),
    fields: [
      {
        kind: 'switch',
        path: 'isActive',
        label: t(draft.isActive ? `${form}.productActive` : `${form}.productInactive`),
      },
    ],
  },
  { title: t(`${form}.productInfoHeader`), fields: factFields(draft, departments, stored) },
  {
    title: t(`${form}.orderingPickupHeader`),
    // The same feature guards the lead times in getPayload: a brand without this block sends back
    // the options that it loaded, with no lead time cleared.
    hidden: (product) => isPart(product) || !has('orderAndPickup'),
    fields: leadTimeFields(),
  },
  { title: t(`${form}.features`), hidden: isPart, folded: true, fields: featureFields() },
  {
    title: t(`${form}.seo`),
    hidden: (product) => isPart(product) || !has('SEO'),
    folded: true,
    fields: [
      { kind: 'text', path: 'options.facebookCategory', label: t(`${form}.facebook`) },
      { kind: 'text', path: 'options.gaEcommCategory', label: t(`${form}.google`) },
      { kind: 'text', path: 'metaKeywords', label: t(`${form}.metaKeywords`) },
      { kind: 'area', path: 'metaDescription', label: t(`${form}.metaDescription`) },
      { kind: 'text', path: 'options.productTitleOverride', label: t(`${form}.metaTitle`) },
    ],
  },
  {
    title: 'Delivery Methods',
    // No product is looked at here, nor for the overrides below, so parts get both blocks as well.
    hidden: () => !has('productDeliveryMethods'),
    folded: true,
    fields: [
      {
        kind: 'switches',
        path: 'options.deliveryMethodIndex',
        label: 'Delivery Methods',
        choices: getDeliveryMethodKeys().map((key) => ({
          id: DeliveryMethod[key],
          name: t(`common.deliveryMethods.${key}`),
        })),
        // Puts the ticks in numeric order in place, so [2, 0] becomes [0, 2]. The comparer
        // matters, as a plain sort compares numbers as text and puts 10 before 2. An emptied list
        // has its key deleted instead of staying as [].
        follow: ({ options }) => {
          // Without a list, the product is offered in every way.
          if (options.deliveryMethodIndex?.length) options.deliveryMethodIndex.sort((one, other) => one - other);
          else delete options.deliveryMethodIndex;
        },
      },
    ],
  },
  {
    title: 'Overrides',
    hidden: () => !has('productOverrides'),
    folded: true,
    fields: [{ kind: 'own', path: 'overrides', label: 'Overrides', component: ProductOverrides }],
  },
];

/**
 * Reads the draft while building: whether the department can be cleared and which units are
 * offered are settled here. EAN and PLU lock each other as the form is used: with an EAN filled
 * in, PLU is disabled until the EAN is emptied. If the stored product has both, neither is locked.
 */
function factFields(
  draft: ProductDraft,
  departments: readonly Department[],
  stored: ProductDraft | undefined,
): ProductField[] {
  // A product has one of them. Where both are stored, either can be corrected.
  const hasBoth = !!stored?.ean && !!stored.plu;
  // A unit that the product has but the list lacks is put in front of it, or the select would have
  // no choice for the current value. With units A and B and a product in C, the choices are C, A,
  // B; without a unit they are just A and B.
  const units = ProductMgr.getPossibleProductUnits();
  const department = appconfig.tenantId === 100 ? `${form}.departmentVorlen` : `${form}.department`;
  return [
    { kind: 'text', path: 'name', label: t(`${form}.productInfoTitle`) },
    ...onlyWith('displayName', {
      kind: 'text',
      path: 'displayName',
      label: t(`${form}.productDisplayName`),
      placeholder: t(`${form}.productDisplayName`),
    }),
    {
      kind: 'select',
      path: 'departmentId',
      label: t(department),
      choices: departments.map(({ id, name }) => ({ id, name })),
      clearable: isPart(draft),
      // Without the feature the department can still be seen and is only locked, unlike the fields
      // that onlyWith leaves out.
      disabled: () => !has('productDepartment'),
    },
    {
      kind: 'price',
      path: 'price',
      label: t(`${form}.price`),
      unit: 'kr.',
      // Without a price customers would get it for nothing; who means that writes 0.
      rules: [(price, product) => isPart(product) || price != null || t('libraries.utils.required')],
    },
    ...onlyWith('priceUnit', {
      kind: 'select',
      path: 'unit',
      label: t(`${form}.unit`),
      choices: (units.includes(draft.unit!) || !draft.unit ? units : [draft.unit, ...units]).map((unit) => ({
        id: unit,
        name: unit,
      })),
    }),
    ...onlyWith(
      'priceInGroup',
      { kind: 'price', path: 'priceInGroup', label: t(`${form}.priceInGroup`), unit: 'kr.' },
      ...onlyWith('defaultPrice', {
        kind: 'price',
        path: 'defaultPrice',
        label: t(`${form}.defaultPrice`),
        unit: 'kr.',
        // For reading only. It stands inside the call for priceInGroup, so it needs both features.
        // toDraft prefers the value in priceStructure to the product's own.
        disabled: () => true,
      }),
    ),
    { kind: 'whole', path: 'minQuantity', label: t(`${form}.minimumOrder`) },
    { kind: 'text', path: 'articleNumber', label: t(`${form}.articleNumber`) },
    { kind: 'digits', path: 'ean', label: t(`${form}.EAN`), disabled: ({ plu }) => !!plu && !hasBoth },
    { kind: 'digits', path: 'plu', label: t(`${form}.PLU`), disabled: ({ ean }) => !!ean && !hasBoth },
    ...onlyWith('heatingInstructions', {
      kind: 'text',
      path: 'options.heatingInstructions',
      label: t(`${form}.heatingInstructions`),
    }),
  ];
}

/**
 * Text that is not empty fails, even '3'; numbers, null and an empty string pass, and so does a
 * missing list. One bad shop makes the whole list fail.
 */
const areWhole = (leadTimes: unknown): boolean =>
  ((leadTimes ?? []) as { leadTime: unknown }[]).every(({ leadTime }) => typeof leadTime !== 'string' || !leadTime);

/**
 * hasLeadTime belongs to the draft alone and is no stored option. Switching it off merely hides
 * the days and the time, whose values stay in the draft and are there again when it is switched
 * on. If it is off at saving, getPayload sends null for both, provided the product has a leadTime
 * key.
 */
const leadTimeFields = (): ProductField[] => [
  {
    kind: 'switch',
    path: 'hasLeadTime',
    label: t(`${form}.leadTime`),
    // Fills in only what is null or missing, so a lead time of 2 survives the switch. The 0 counts
    // as a lead time too: toDraft turns the switch on for any whole number, so a product saved
    // with 0 opens with it on.
    follow: ({ options }) => {
      options.leadTime ??= 0;
      options.leadTimeThreshold ??= '';
    },
  },
  {
    kind: 'whole',
    path: 'options.leadTime',
    label: t(`${form}.numOfFullDays`),
    hidden: ({ hasLeadTime }) => !hasLeadTime,
  },
  {
    kind: 'time',
    path: 'options.leadTimeThreshold',
    label: t(`${form}.pointInTime`),
    hidden: ({ hasLeadTime }) => !hasLeadTime,
  },
  {
    kind: 'switch',
    path: 'options.leadTimesShopSpecificEnabled',
    label: t(`${form}.shopLeadTime`),
    // The shops read it only of products that have a lead time at all.
    hint: t(`${form}.shopLeadTimeHint`),
  },
  {
    kind: 'own',
    path: 'options.leadTimesShopSpecific',
    label: t(`${form}.shopLeadTime`),
    component: ShopLeadTimes,
    // Depends on its own switch and not on hasLeadTime, so the shops' list can be open while the
    // product's own days are hidden.
    hidden: ({ options }) => !options.leadTimesShopSpecificEnabled,
    rules: [(leadTimes) => areWhole(leadTimes) || t('admin.kit.notANumber')],
  },
  { kind: 'switch', path: 'options.productCounterEnabled', label: t(`${form}.enableProductCounter`) },
  {
    kind: 'date',
    path: 'options.productCounterDateFrom',
    label: t(`${form}.productCounterDateFrom`),
    hidden: ({ options }) => !options['productCounterEnabled'],
  },
];

/**
 * Turns a step's id into the last part of its translation key: SIZE is looked up as
 * productForm.size. A step added to CONFIGURATION_STATE_TYPE needs an entry here, or its label has
 * no key to go by.
 */
const stepNames = { SIZE: 'size', GROUPS_CONFIGS: 'groupsConfigs', DRINKS: 'drinks', EXTRAS: 'extras' } as const;

function featureFields(): ProductField[] {
  // Steps that the tenant has disabled are offered nowhere. Two fields below share this list, the
  // switches and OverwrittenSteps; both edit options.configurationSteps, each behind a feature of
  // its own.
  const steps: Choice[] = Object.values(CONFIGURATION_STATE_TYPE)
    .filter((step) => !appconfig.tenantConfig.isFeatureDisabled('configurationSteps', step))
    .map((id) => ({ id, name: t(`${form}.${stepNames[id]}`) }));
  // Makes a hidden rule, so it answers true while the option is off or missing. The draft is read
  // at each call, which lets the dependent field appear once its switch is on.
  const option = (name: keyof ProductOptions) => (draft: ProductDraft) => !draft.options[name];
  return [
    ...onlyWith('deliveryWarm', { kind: 'switch', path: 'heatable', label: t(`${form}.canBeWarm`) }),
    ...onlyWith('commentsEnabled', {
      kind: 'switch',
      path: 'options.commentsEnabled',
      label: 'Kommentarfelt aktivt',
    }),
    ...onlyWith('confirmByManager', {
      kind: 'switch',
      path: 'options.confirmByManager',
      label: t(`${form}.confirmByManager`),
    }),
    ...onlyWith(
      'promoFilm',
      { kind: 'switch', path: 'options.productVideoShow', label: t(`${form}.promo`) },
      {
        kind: 'text',
        path: 'options.productVideoAvailable',
        label: t(`${form}.promoID`),
        hidden: option('productVideoShow'),
      },
      {
        kind: 'text',
        path: 'options.productVideoText',
        label: t(`${form}.promoText`),
        hidden: option('productVideoShow'),
      },
    ),
    ...onlyWith(
      'externalId',
      { kind: 'switch', path: 'options.generateExternalId', label: t(`${form}.externalId`) },
      {
        kind: 'text',
        path: 'options.externalId',
        label: t(`${form}.externalIdText`),
        hidden: option('generateExternalId'),
      },
    ),
    ...onlyWith(
      'configurationStepsShown',
      {
        kind: 'switch',
        path: 'options.configurationStepsShown',
        label: t(`${form}.configurationStepsShown`),
        // The switches below need a list to work on. One that exists is kept with its steps; any
        // other value under that name is replaced by an empty list.
        follow: ({ options }) => {
          if (!Array.isArray(options.configurationSteps)) options.configurationSteps = [];
        },
      },
      {
        kind: 'switches',
        path: 'options.configurationSteps',
        label: t(`${form}.configurationSteps`),
        choices: steps,
        hidden: option('configurationStepsShown'),
      },
    ),
    ...onlyWith('overwriteStepperKiosk', {
      kind: 'own',
      path: 'options.configurationSteps',
      label: t(`${form}.overwrite`),
      component: OverwrittenSteps,
      props: { steps },
    }),
  ];
}

const wideSections = (): ProductSection[] => [
  {
    title: 'OnlinePos',
    // getPayload sends foreignNames and foreignIds under this same feature, so what is edited here
    // is also what can be saved.
    hidden: (draft) => isPart(draft) || !has('foreignKeyData'),
    fields: pointOfSaleFields('', { hasOptions: true }),
  },
  {
    title: t(`${form}.optionsLower`),
    // This is the same options object that fields in other blocks reach by path, such as
    // options.leadTime, so an edit here changes them too. On saving, toOptions still has the last
    // word on lead times and empty info boxes.
    hidden: (draft) => isPart(draft) || !hasInBeta('productOptions'),
    folded: true,
    fields: [{ kind: 'json', path: 'options', label: t(`${form}.optionsLower`), height: 300 }],
  },
  {
    title: t(`${form}.hint`),
    hidden: (draft) => isPart(draft) || !hasInBeta('productUiHints'),
    folded: true,
    fields: [{ kind: 'json', path: 'UIHint', label: t(`${form}.hint`), height: 300 }],
  },
  {
    title: t(`${form}.seoArticle`),
    // The article is among the fields that getPayload picks, so a save sends the loaded text also
    // where this block is hidden.
    hidden: (draft) => isPart(draft) || !hasInBeta('productSeo'),
    folded: true,
    fields: [{ kind: 'area', path: 'seoArticle', label: t(`${form}.seoArticle`) }],
  },
];
