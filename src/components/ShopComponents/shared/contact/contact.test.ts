/*
 * Mounts a small page with ContactFields and useContactForm, then drives the form through its
 * inputs or directly and reads the outcome from the store's getters. Submitting keeps even invalid
 * answers, but hands them in and goes on only once they are valid. The other cases cover
 * remembering the customer on mount, telephone digits and a store that changes behind the form's
 * back.
 */
import { flushPromises } from '@vue/test-utils';
import { beforeEach, expect, it, vi } from 'vitest';
import { defineComponent, h } from 'vue';
import { openStore } from '@/store/testStore';
import { showScreen } from '../pages/testScreen';
import ContactFields from './ContactFields.vue';
import { useContactForm } from './useContactForm';
import type { ContactForm, ContactFormOptions } from './useContactForm';

beforeEach(() => {
  localStorage.clear();
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
});

const isFilled = (value: unknown) => Boolean(value) || 'Udfyld feltet';

async function open(options: ContactFormOptions = {}) {
  const { store } = await openStore();
  let form!: ContactForm;
  const Page = defineComponent(() => {
    const { email = '', name = '' } = store.getters.getUserData;
    // The rule of repeatEmail reads form, which is assigned only when useContactForm returns. That
    // works because rules run later, when isValid is read.
    form = useContactForm(
      {
        email: { value: email, label: 'E-mail', rules: [isFilled] },
        repeatEmail: {
          value: '',
          label: 'Gentag e-mail',
          rules: [(value) => value === form.fields.email.value || 'Ikke ens'],
        },
        name: { value: name, label: 'Navn' },
      },
      options,
    );
    return () => h(ContactFields, { form });
  });
  const { page } = await showScreen(Page, store);
  return { form, page, store };
}

it('goes on as the screen says, once all that the screen asks for is right', async () => {
  const next = vi.fn();
  const { form, page, store } = await open({ next });
  const [, email] = page.findAll('input');
  await email!.setValue('anna@example.dk');
  await page.get('form').trigger('submit');
  await flushPromises();
  // The empty repeatEmail differs from the address, so nothing is handed in; isChanged is false
  // because submit writes the answers before it looks at isValid.
  expect([next.mock.calls.length, store.getters.cartUserDataSubmitted, form.isChanged.value]).toEqual([
    0,
    false,
    false,
  ]);
  form.fields.repeatEmail!.value = 'anna@example.dk';
  expect([form.isValid.value, form.isChanged.value]).toEqual([true, true]);
  await page.get('form').trigger('submit');
  await flushPromises();
  expect([next.mock.calls.length, store.getters.cartUserDataSubmitted, form.isChanged.value]).toEqual([1, true, false]);
});

it.each([
  [{}, true],
  [{ remembers: false }, false],
])('with %o the device remembers the customer: %s', async (options, isRemembered) => {
  expect((await open(options)).store.getters.getUserDataIsPersisted).toBe(isRemembered);
});

it('keeps a telephone number as its digits, however it looks', async () => {
  const { form, store } = await open({});
  form.fields.tel = { value: '12 34 56 78', label: 'Telefon' };
  await form.keep();
  expect([store.getters.getUserData.tel, form.isChanged.value]).toEqual(['12345678', false]);
});

it('empties nothing that the customer has typed in another tab meanwhile', async () => {
  const { form, store } = await open({});
  store.commit('USER_DATA_SET', { name: 'Anna' });
  // Two rounds, since each write renews what the form takes for stored. It adds only the answers
  // it wrote, so Anna still differs from the name it knows, and the untouched empty name stays out
  // of the second write too.
  for (const email of ['anna@example', 'anna@example.dk']) {
    form.fields.email.value = email;
    await form.keep();
    expect(store.getters.getUserData).toMatchObject({ name: 'Anna', email });
  }
});
