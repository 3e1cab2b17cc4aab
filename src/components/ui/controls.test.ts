import { enableAutoUnmount, mount } from '@vue/test-utils';
import { afterEach, expect, it, vi } from 'vitest';
import { defineComponent, h, nextTick, ref } from 'vue';
import AppButton from './AppButton.vue';
import CheckBox from './CheckBox.vue';
import PhoneField from './PhoneField.vue';
import QuantityStepper from './QuantityStepper.vue';
import TabList from './TabList.vue';
import TextField from './TextField.vue';
import { phoneMask } from './telephone';

enableAutoUnmount(afterEach);

it('sends once when a busy button is pressed again', async () => {
  const send = vi.fn();
  const isBusy = ref(false);
  const form = defineComponent(() => () => {
    const onSubmit = (event: Event) => {
      event.preventDefault();
      isBusy.value = true;
      send();
    };
    return h(
      'form',
      { onSubmit },
      h(AppButton, { type: 'submit', busy: isBusy.value }, () => 'Bestil'),
    );
  });
  const button = mount(form, { attachTo: document.body }).get('button');
  button.element.focus();
  button.element.click();
  await nextTick();
  button.element.click();
  expect(send).toHaveBeenCalledOnce();
  expect(document.activeElement).toBe(button.element);
});

it('tells what is wrong with a field once it has been left', async () => {
  const isFilled = (value: string) => value !== '' || 'Feltet skal udfyldes.';
  const field = mount(TextField, { props: { label: 'Navn', rules: [isFilled], class: 'wide', maxlength: 20 } });
  const input = field.get('input');
  expect(field.get('.field-message').text()).toBe('');
  await input.trigger('blur');
  expect(field.get('.field-message').text()).toBe('Feltet skal udfyldes.');
  expect(input.attributes()).toMatchObject({ 'aria-invalid': 'true', class: 'input', maxlength: '20' });
  await input.setValue('Mette');
  expect(field.get('.field-message').text()).toBe('');
});

it('leads from the button of an incomplete form to the first thing that it lacks', async () => {
  Element.prototype.scrollIntoView ??= vi.fn();
  const [name, agrees, send] = [ref('Mette'), ref(false), vi.fn()];
  const rules = [(value: string) => value !== '' || 'Feltet skal udfyldes.'];
  const form = defineComponent(() => () => [
    h('form', { id: 'answers', novalidate: true, onSubmit: send }, [
      h(TextField, { modelValue: name.value, rules }),
      h(CheckBox, { modelValue: agrees.value, required: true }),
    ]),
    h(AppButton, { type: 'submit', form: 'answers', disabled: !name.value || !agrees.value }, () => 'Send'),
  ]);
  const page = mount(form, { attachTo: document.body });
  const button = page.get('button').element;
  button.click();
  await nextTick();
  expect(document.activeElement).toBe(page.get('[type=checkbox]').element);
  expect(page.get('[type=checkbox]').attributes('aria-invalid')).toBe('true');
  name.value = '';
  await nextTick();
  button.click();
  await nextTick();
  expect(document.activeElement).toBe(page.get('input').element);
  expect(page.get('.field-message').text()).toBe('Feltet skal udfyldes.');
  expect(send).not.toHaveBeenCalled();
});

it('writes a telephone number in pairs, also one that was stored without blanks', async () => {
  const field = mount(TextField, { props: { mask: '## ## ## ##', type: 'tel', modelValue: '12345678' } });
  await vi.waitFor(() => expect(field.emitted('update:modelValue')?.at(-1)).toEqual(['12 34 56 78']));
});

it.each([
  { how: 'typed', given: [...'+45 12 34 56 78'], shown: '12 34 56 78' },
  { how: 'typed', given: [...'004512345678'], shown: '12 34 56 78' },
  { how: 'typed', given: [...'4512345678'], shown: '12 34 56 78' },
  { how: 'typed', given: [...'45123456'], shown: '45 12 34 56' },
  { how: 'typed', given: [...'123456789'], shown: '12 34 56 78' },
  { how: 'pasted', given: ['(+45) 12345678'], shown: '12 34 56 78' },
  { how: 'pasted', given: ['45 12 34 56 78'], shown: '12 34 56 78' },
])('takes a Danish number $how as $given', async ({ given, shown }) => {
  const field = mount(TextField, { props: { mask: phoneMask('DK'), modelValue: '12345678' } });
  const input = field.get('input');
  await vi.waitFor(() => expect(input.element.value).toBe('12 34 56 78'));
  await input.setValue('');
  for (const part of given) await input.setValue(input.element.value + part);
  expect(input.element.value).toBe(shown);
});

it('gives the digits of a telephone number, and its country at once', async () => {
  const props = { countries: { allowed: ['DK', 'RS'], default: 'DK' }, label: 'Telefonnummer' };
  const field = mount(PhoneField, { props });
  expect(field.emitted('update:country')).toEqual([['DK']]);
  await field.get('input').setValue('12 34 56 78');
  expect(field.emitted('update:modelValue')?.at(-1)).toEqual(['12345678']);
  await field.get('select').setValue('RS');
  expect(field.emitted('update:country')?.at(-1)).toEqual(['RS']);
});

it('keeps the focus when the quantity opens and closes', async () => {
  const wrapper = mount(QuantityStepper, {
    props: { quantity: 0, name: 'Cola', closed: true },
    attachTo: document.body,
  });
  wrapper.get('button').element.focus();
  await wrapper.setProps({ closed: false, quantity: 1 });
  await vi.waitFor(() => expect(document.activeElement).toBe(wrapper.findAll('button')[1]!.element));
  await wrapper.setProps({ closed: true });
  await vi.waitFor(() => expect(document.activeElement).toBe(wrapper.get('button.add').element));
});

it('goes no lower than the minimum and no higher than the maximum', async () => {
  const wrapper = mount(QuantityStepper, { props: { quantity: 2, name: 'Cola', minimum: 2, maximum: 2 } });
  for (const button of wrapper.findAll('button')) await button.trigger('click');
  expect(wrapper.emitted()).not.toHaveProperty('increase');
  expect(wrapper.emitted()).not.toHaveProperty('decrease');
});

it('moves between tabs with the arrow keys, round the end', async () => {
  const tabs = ['a', 'b', 'c'].map((id) => ({ id, text: id }));
  const chosen = ref('a');
  const list = defineComponent(
    () => () =>
      h(TabList, {
        label: 'Menukort',
        tabs,
        modelValue: chosen.value,
        'onUpdate:modelValue': (id) => (chosen.value = String(id)),
      }),
  );
  const wrapper = mount(list, { attachTo: document.body });
  await wrapper.get('[role=tablist]').trigger('keydown', { key: 'ArrowLeft' });
  expect(chosen.value).toBe('c');
  await wrapper.get('[role=tablist]').trigger('keydown', { key: 'ArrowRight' });
  expect(chosen.value).toBe('a');
  expect(document.activeElement?.textContent.trim()).toBe('a');
});
