import { computed, onBeforeUnmount, onMounted, reactive, ref, watch } from 'vue';
import type { ComputedRef, Ref } from 'vue';
import { phoneDigits } from '@/domain/values/phoneDigits';
import { i18n } from '@/services/i18n';
import { createValidationRules, validateForm } from '@/services/utils/formRules';
import type { FormRule } from '@/services/utils/formRules';
import { pushGTMInternal } from '@/services/utils/tracking';
import { useStore } from '@/store/core';
import type { StoreGetters } from '@/store/core';
import { danishPhone } from '../contact/knownCustomer';
import { useAttempts } from '../membership/useAttempts';
import type { Attempts } from '../membership/useAttempts';

interface AccountFields {
  name: { value: string; rules: FormRule[] };
  /** It names the account: nobody changes it here. */
  email: { value: string; rules: FormRule[] };
  tel: { value: string };
  /** The number of a partner's member. */
  devazuzezuId: { value: string };
}

export interface AccountForm extends Omit<Attempts, 'attempt'> {
  fields: AccountFields;
  /** Two letters; none until the telephone field tells it. */
  countryCode: Ref<string | undefined>;
  isChanged: ComputedRef<boolean>;
  /** Whether the button can be pressed. */
  canSave: ComputedRef<boolean>;
  /** For some seconds after the data were stored. */
  isSaved: Ref<boolean>;
  /** Also stores what has not changed, as Enter does. Does nothing while an answer is missing. */
  save: () => Promise<void>;
}

const fieldNames = ['name', 'email', 'tel', 'devazuzezuId'] as const;
type Values = Record<(typeof fieldNames)[number], string>;

const valuesOf = ({ name, email, tel, devazuzezuId }: AccountFields): Values => ({
  name: name.value,
  email: email.value,
  tel: phoneDigits(tel.value),
  devazuzezuId: devazuzezuId.value,
});

/** Without a person's record, what the device remembers of the customer. */
function knownData({ getUserData: data, personData: person }: StoreGetters): Values {
  const { name, email, tel } = person
    ? { name: person.firstName, email: person.email, tel: danishPhone(person) ?? person.phone }
    : data;
  return { name: name ?? '', email: email ?? '', tel: tel ?? '', devazuzezuId: data.devazuzezuId ?? '' };
}

/** The customer's own data, for the account pages of all templates. `noticeMs`: how long the page tells of the saving. */
export function useAccountForm({ noticeMs = 4000 } = {}): AccountForm {
  const { commit, dispatch, getters } = useStore();
  const { isBusy, problem, attempt } = useAttempts();

  const rules = createValidationRules(i18n.t);
  const known = computed(() => knownData(getters));
  const fields = reactive<AccountFields>({
    name: { value: known.value.name, rules: [rules.required] },
    email: { value: known.value.email, rules: [rules.required, rules.email] },
    tel: { value: known.value.tel },
    devazuzezuId: { value: known.value.devazuzezuId },
  });
  const countryCode = ref<string>();
  // Another tab may sign the customer out, or somebody else in: then nothing that was typed here is theirs.
  watch([known, () => getters.applicationUserLoggedIn], ([now, isSignedIn], [before, wasSignedIn]) => {
    for (const name of fieldNames) {
      const field = fields[name];
      if (isSignedIn !== wasSignedIn || field.value === before[name]) field.value = now[name];
    }
  });

  const isValid = () => validateForm({ ...fields });
  const isChanged = computed(() => {
    const values = valuesOf(fields);
    return fieldNames.some((name) => values[name] !== known.value[name]);
  });

  const isSaved = ref(false);
  let timer: ReturnType<typeof setTimeout> | undefined;
  function tellSaved(): void {
    clearTimeout(timer);
    isSaved.value = true;
    timer = setTimeout(() => (isSaved.value = false), noticeMs);
  }
  onBeforeUnmount(() => clearTimeout(timer));

  async function save(): Promise<void> {
    if (!isValid()) return;
    isSaved.value = false;
    await attempt('shopComponents.gt2.userProfileData.notSaved', async () => {
      const { name, email, tel, devazuzezuId } = valuesOf(fields);
      // Who orders without an account has no record but the device's.
      if (getters.applicationUserLoggedIn) {
        const person = { firstName: name, phone: tel, ...(countryCode.value && { countryCode: countryCode.value }) };
        if ((await dispatch('PERSON_DATA_UPDATE', person)) === null) throw new Error('The person could not be stored.');
      }
      await dispatch('USER_DATA_SET', { name, email, tel, devazuzezuId });
      tellSaved();
      // The mutation alone: the action would also take the checkout a step on.
      commit('CART_SUBMIT_USER_DATA');
      pushGTMInternal('Checkout behavior', 'click', 'Næste');
    });
  }

  onMounted(async () => {
    pushGTMInternal('Checkout', 'visit', 'Personlig information');
    if (!getters.getUserDataIsPersisted) await dispatch('USER_DATA_PERSIST_TOGGLE', true);
  });

  const canSave = computed(() => isValid() && isChanged.value);
  return { fields, countryCode, isChanged, canSave, isBusy, problem, isSaved, save };
}
