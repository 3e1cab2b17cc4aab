/** What a menu page says about itself, beside what it shows. */
import { i18n } from '@/services/i18n';
import type { NamesIn } from '@/services/i18n';
import type { Section } from '../kit/form/fields';
import type { Choices } from '../kit/pick/choices';
import type { CatalogDraft } from './catalogRecord';
import MenuIcon from './MenuIcon.vue';

export const textOf = (name: NamesIn<'admin.catalogs.catalogForm'>): string =>
  i18n.t(`admin.catalogs.catalogForm.${name}`);

/**
 * For fields that are shown but can't be edited here: the template, the id and the type.
 */
const always = () => true;

/**
 * Reads the draft's template, and so decides whether the section with the configuration steps is
 * shown.
 */
export const isKioskPage = ({ record }: CatalogDraft): boolean => record.globalTemplate === 'gt3';

/**
 * `stored` is a function because the rule of the name, the hidden switch and `dropEmptyList` each
 * need the page as it is stored when they run, not as it was when the sections were built.
 */
export function aboutSections(shops: Choices, stored: () => CatalogDraft | undefined): Section<CatalogDraft>[] {
  /** Without a list a page is shown everywhere, with an empty one nowhere: ticks that are taken back leave no list. */
  const dropEmptyList = ({ record }: CatalogDraft) => {
    // If the stored page has no list, ticking one shop and unticking it leaves [], which is
    // deleted here. If it has one, even an empty one, [] stays, because an array is truthy
    // whatever its length.
    if (!record.isSpecificForShops?.length && !stored()?.record.isSpecificForShops) delete record.isSpecificForShops;
  };
  // Paths start at the draft, where `id` stands beside `record` and not in it. The rule of the
  // name refuses a blank only if the stored page has a name: "Pizza" can't become "  ", but a page
  // stored without a name passes.
  return [
    {
      title: textOf('info'),
      fields: [
        {
          kind: 'select',
          path: 'record.globalTemplate',
          label: textOf('location'),
          choices: [
            { id: 'gt3', name: textOf('kiosk') },
            { id: 'gt2', name: textOf('web') },
          ],
          disabled: always,
        },
        {
          kind: 'text',
          path: 'record.name',
          label: textOf('name'),
          // In the customers' menu it would be a button without a word.
          rules: [
            (name) => !!String(name ?? '').trim() || !stored()?.record.name || i18n.t('libraries.utils.required'),
          ],
        },
        // Hidden pages can be shown again.
        {
          kind: 'switch',
          path: 'record.disabled',
          label: textOf('hidden'),
          // Asks the stored page and not the draft, so the switch stays in sight after it is
          // turned off and can be turned on again before saving.
          hidden: () => stored()?.record.disabled !== true,
        },
        { kind: 'whole', path: 'record.menuPosition', label: textOf('position') },
        { kind: 'text', path: 'id', label: textOf('id'), disabled: always },
        { kind: 'text', path: 'record.objType', label: textOf('type'), disabled: always },
        { kind: 'own', path: 'record.iconUrl', label: textOf('activeMenuIcon'), component: MenuIcon },
        { kind: 'own', path: 'record.inactiveIconUrl', label: textOf('inactiveMenuIcon'), component: MenuIcon },
      ],
    },
    {
      title: textOf('steps'),
      // Compares the template in the draft, so pages of the other template don't offer these
      // steps.
      hidden: (draft) => !isKioskPage(draft),
      fields: [
        {
          kind: 'switches',
          path: 'record.configurationSteps',
          label: '',
          choices: [
            { id: 'SIZE', name: textOf('size') },
            { id: 'GROUPS_CONFIGS', name: textOf('groupsConfigs') },
            { id: 'DRINKS', name: textOf('drinks') },
            { id: 'EXTRAS', name: textOf('extras') },
          ],
        },
      ],
    },
    {
      title: textOf('restaurants'),
      fields: [
        {
          kind: 'list',
          path: 'record.isSpecificForShops',
          label: '',
          choices: shops,
          follow: dropEmptyList,
        },
      ],
    },
    {
      title: textOf('seo'),
      folded: true,
      fields: [
        { kind: 'area', path: 'record.metaDescription', label: textOf('metaDesc') },
        { kind: 'text', path: 'record.metaKeywords', label: textOf('metaKeywords') },
      ],
    },
  ];
}
