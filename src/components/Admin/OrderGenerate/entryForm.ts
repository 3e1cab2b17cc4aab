/** What staff type for an entry of the list; what it holds to eat is chosen afterwards. */
import type { Shop } from '@/domain/records/shop';
import { phoneDigits } from '@/domain/values/phoneDigits';
import type { BulkOrderAdd, BulkOrderEntry } from '@/store/contracts/admin';
import type { Field } from '../kit/form/fields';
import DateForGenerateOrder from './DateForGenerateOrder.vue';
import TimeForOrderGenerate from './TimeForOrderGenerate.vue';

/**
 * The form's own shape, between `entryOf`, which fills it from an entry, and `toAdd`, which makes
 * the store's data of it. The paths in `entryFields` point into it, so a renamed key has to change
 * there too. The amount may be text or null.
 */
export interface EntryForm {
  amountOfOrder: number | string | null;
  data: {
    customerDetails: { email: string; name: string; telephone: string };
    shopData: { id: string; shopName: string };
    pickupDate: string;
    pickupTime: string;
  };
}

/**
 * A function, so that each form gets nested objects of its own. Apart from amount and email all is
 * empty, which `isGiven` refuses.
 */
export const emptyEntry = (): EntryForm => ({
  amountOfOrder: 1,
  data: {
    customerDetails: { email: 'customer@example.com', name: '', telephone: '' },
    shopData: { id: '', shopName: '' },
    pickupDate: '',
    pickupTime: '',
  },
});

/**
 * The defaults step in for undefined only; a shop's name of null becomes empty text as well,
 * through `String(shopName ?? '')`.
 */
export const entryOf = ({ amount, orderData }: BulkOrderEntry): EntryForm => {
  const { customerDetails, pickupDate = '', pickupTime = '', shopData } = orderData;
  const { email = '', name = '', telephone = '' } = customerDetails;
  const { id = '', shopName } = shopData;
  return {
    amountOfOrder: amount,
    data: {
      customerDetails: { email, name, telephone },
      shopData: { id, shopName: String(shopName ?? '') },
      pickupDate,
      pickupTime,
    },
  };
};

/** The shop's name is that of the list: it may have another one by now. */
export const toAdd = ({ amountOfOrder, data }: EntryForm, shops: readonly Shop[]): BulkOrderAdd['dataForOrder'] => {
  // The id decides. The name in the form is used only when the list has no shop with that id.
  const { id } = data.shopData;
  const shopName = shops.find((shop) => shop.id === id)?.shopName ?? data.shopData.shopName;
  // A copy, so the telephone in the form stays as it was typed.
  const customerDetails = { ...data.customerDetails, telephone: phoneDigits(data.customerDetails.telephone) };
  return { amountOfOrder: amountOfOrder ?? 0, data: { ...data, customerDetails, shopData: { id, shopName } } };
};

/**
 * Gives true or the message. Comparing with each empty value lets an amount of 0 count as given.
 */
const isGiven = (value: unknown) =>
  (value !== null && value !== '' && value !== undefined) || 'All fields are required!';
/**
 * Counts characters, not digits: "+45 12 34" has nine. It only picks the wording of the advice,
 * while the rule for the telephone asks for no length.
 */
const isLongEnough = (telephone: unknown) => String(telephone ?? '').length >= 8;

export const entryFields = (shops: readonly Shop[], emailLabel: string): Field<EntryForm>[] => {
  const rules = [isGiven];
  return [
    { kind: 'own', path: 'data.pickupDate', label: 'Picker in menu', component: DateForGenerateOrder, rules },
    { kind: 'own', path: 'data.pickupTime', label: 'TT:MM', component: TimeForOrderGenerate, rules },
    {
      kind: 'select',
      path: 'data.shopData.id',
      label: 'Shop:',
      choices: shops.map(({ id, shopName }) => ({ id, name: shopName })),
      rules,
    },
    { kind: 'decimal', path: 'amountOfOrder', label: 'Amount:', rules },
    { kind: 'text', type: 'email', path: 'data.customerDetails.email', label: emailLabel, rules },
    { kind: 'text', path: 'data.customerDetails.name', label: 'Name:', rules },
    {
      kind: 'text',
      type: 'tel',
      path: 'data.customerDetails.telephone',
      label: 'Phone number:',
      advice: (telephone) => (isLongEnough(telephone) ? 'At least 8 characters' : 'Min 8 characters'),
      rules,
    },
  ];
};
