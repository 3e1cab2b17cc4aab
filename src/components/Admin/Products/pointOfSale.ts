/** What ties a product to its brand's tills. Only one brand has something to say here. */
import { appconfig } from '@/config/appconfig';
import { i18n } from '@/services/i18n';
import type { Field } from '../kit/form/fields';
import { numberReaders } from '../kit/form/numbers';
import { cartRulesIn } from './cartRules';
import type { ForeignIds } from './cartRules';
import OnlinePosRules from './OnlinePosRules.vue';

const isNumber = (value: unknown): boolean => value == null || typeof numberReaders.decimal(String(value)) === 'number';

/** For a product, or for the values that an override puts in their place: `root` is where these stand. */
export function pointOfSaleFields(root: string, { hasOptions }: { hasOptions: boolean }): Field[] {
  if (appconfig.tenantId !== 100) return [];
  const { t } = i18n;
  return [
    {
      kind: 'text',
      path: `${root}foreignNames.onlinePosName`,
      label: t('admin.productsInfo.vorlenProductInfo.productOnlinePosName'),
    },
    ...(hasOptions ? colorFields : []),
    {
      kind: 'own',
      path: `${root}foreignIds`,
      label: t('admin.productsInfo.vorlenProductInfo.onlinePos'),
      component: OnlinePosRules,
      rules: [
        (foreignIds) =>
          cartRulesIn(foreignIds as ForeignIds).every(({ id, sortIndex, inclPrice }) =>
            [id, sortIndex, inclPrice].every(isNumber),
          ) || t('admin.kit.notANumber'),
      ],
    },
  ];
}

const colorFields: Field[] = [
  { kind: 'switch', path: 'options.onlinePos', label: 'OnlinePos color' },
  {
    kind: 'select',
    path: 'options.onlinePosColor',
    label: 'OnlinePos color',
    choices: [
      { id: '', name: ' ' },
      { id: 'red', name: 'Rød' },
      { id: 'green', name: 'Grøn' },
    ],
    hidden: ({ options }) => !options?.onlinePos,
  },
];
