import { enableAutoUnmount, mount } from '@vue/test-utils';
import { afterEach, describe, expect, it, vi } from 'vitest';
import { defineComponent, h, ref } from 'vue';
import { appconfig } from '@/config/appconfig';
import { i18n } from '@/services/i18n';
import ConfirmationDialog from './ConfirmationDialog.vue';
import ModalComponent from './ModalComponent.vue';

vi.mock('@/config/appconfig', () => ({ appconfig: { tenantId: 6, tenantConfig: { locale: 'da' } } }));
const setTenant = (tenantId: number) => Object.assign(appconfig, { tenantId });

enableAutoUnmount(afterEach);
afterEach(() => setTenant(6));

const open = (props: object, slot = '<p>Tekst</p>') =>
  mount(ModalComponent, { props, slots: { default: slot }, attachTo: document.body });
const pressEscape = (target: EventTarget = document.body) => {
  target.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', bubbles: true }));
  target.dispatchEvent(new KeyboardEvent('keyup', { key: 'Escape', bubbles: true }));
};

describe('closing', () => {
  it('closes on a click beside the container, not on one inside', async () => {
    const onClose = vi.fn();
    const dialog = open({ onClose });
    await dialog.get('p').trigger('click');
    expect(onClose).not.toHaveBeenCalled();
    await dialog.get('.modal-wrapper').trigger('click');
    await dialog.get('.close-button').trigger('click');
    expect(onClose.mock.calls).toEqual([[], []]);
  });

  it('stays when a text selection ends over the backdrop', async () => {
    const onClose = vi.fn();
    const dialog = open({ onClose });
    await dialog.get('p').trigger('mousedown');
    await dialog.get('.modal-mask').trigger('click');
    expect(onClose).not.toHaveBeenCalled();
  });

  it.each([
    [undefined, 1],
    [true, 1],
    [false, 0],
    [null, 0],
  ])('with closeOnEsc %s, Esc closes %i times', (closeOnEsc, times) => {
    const onClose = vi.fn();
    open({ onClose, closeOnEsc });
    pressEscape();
    expect(onClose).toHaveBeenCalledTimes(times);
  });

  it('closes one frame for each Esc, the innermost first', async () => {
    const opened = ref(['outer', 'inner']);
    const frame = (name: string, body?: () => unknown) =>
      opened.value.includes(name) &&
      h(ModalComponent, { onClose: () => (opened.value = opened.value.filter((one) => one !== name)) }, body);
    mount(
      defineComponent(() => () => frame('outer', () => frame('inner'))),
      { attachTo: document.body },
    );
    pressEscape();
    expect(opened.value).toEqual(['outer']);
    await vi.waitFor(() => expect(document.querySelectorAll('.modal-mask')).toHaveLength(1));
    pressEscape();
    expect(opened.value).toEqual([]);
  });

  it('leaves Esc to the open list of a field inside', () => {
    const onClose = vi.fn();
    const dialog = open({ onClose }, '<input role="combobox" aria-expanded="true">');
    const field = dialog.get('input').element;
    field.focus();
    pressEscape(field);
    expect(onClose).not.toHaveBeenCalled();
  });
});

it('lets a check box inside change', () => {
  const changed = vi.fn();
  const dialog = open({}, '<input type="checkbox">');
  const box = dialog.get<HTMLInputElement>('input').element;
  box.addEventListener('change', changed);
  box.click();
  expect(box.checked).toBe(true);
  expect(changed).toHaveBeenCalledOnce();
});

it('holds the focus and gives it back', () => {
  const opener = document.body.appendChild(document.createElement('button'));
  opener.focus();
  const dialog = open({ buttons: { ok: () => {} } });
  expect(document.activeElement).toBe(dialog.get('[role=dialog]').element);

  const last = dialog.get<HTMLElement>('.modal-button').element;
  last.focus();
  last.dispatchEvent(new KeyboardEvent('keydown', { key: 'Tab', bubbles: true, cancelable: true }));
  expect(document.activeElement).toBe(dialog.get('.close-button').element);

  dialog.unmount();
  expect(document.activeElement).toBe(opener);
  opener.remove();
});

describe('buttons', () => {
  const namesOf = (dialog: ReturnType<typeof open>) => dialog.findAll('.modal-button').map((button) => button.text());

  it('draws the second of two as the main one, and none of three', () => {
    const two = open({ buttons: { Fortryd: () => {}, Slet: () => {} } });
    expect(two.get('.secondary').text()).toBe('Fortryd');
    expect(two.get('.primary').text()).toBe('Slet');
    expect(
      open({ buttons: { a: () => {}, b: () => {}, c: () => {} } })
        .find('.primary')
        .exists(),
    ).toBe(false);
  });

  it('does nothing for a busy, a disabled or an empty button', async () => {
    const press = vi.fn();
    const buttons = { Gem: { onClick: press, loading: true }, Slet: { onClick: press, disabled: true }, Luk: null };
    const dialog = open({ buttons });
    for (const button of dialog.findAll('.modal-button')) await button.trigger('click');
    expect(press).not.toHaveBeenCalled();
  });

  it('translates known names and shows the others as they are', () => {
    i18n.setCatalog('da', {
      common: { ok: 'Ok', yes: 'Ja tak' },
      utilityComponents: { modalComponent: { update: 'Opdater' } },
    });
    const buttons = { ok: () => {}, Ja: () => {}, 'Luk besked': () => {}, gem: () => {} };
    const disabled = (dialog: ReturnType<typeof open>) =>
      dialog.findAll('.modal-button').map((button) => 'disabled' in button.attributes());
    const dialog = open({ buttons });
    expect(namesOf(dialog)).toEqual(['Ok', 'Ja tak', 'Luk besked', 'Opdater']);
    expect(disabled(dialog)).toEqual([false, false, false, false]);
    setTenant(100);
    expect(disabled(open({ buttons }))).toEqual([false, false, false, true]); // nothing chosen yet
  });
});

describe('confirmation dialog', () => {
  const ask = (props: object) => {
    const calls: unknown[] = [];
    const onConfirm = (...params: unknown[]) => calls.push(params);
    const onClose = () => calls.push('closed');
    return {
      calls,
      dialog: mount(ConfirmationDialog, { props: { dialogOpened: true, onConfirm, onClose, ...props } }),
    };
  };

  it.each([
    [
      ['a', 2],
      ['a', 2],
    ],
    [undefined, []],
  ])('with params %j, ok confirms with %j and closes', async (params, given) => {
    const { calls, dialog } = ask({ params });
    await dialog.get('.primary').trigger('click');
    expect(calls).toEqual([given, 'closed']);
  });

  it('only closes on cancel, and shows custom buttons alone', async () => {
    const { calls, dialog } = ask({});
    await dialog.get('.secondary').trigger('click');
    expect(calls).toEqual(['closed']);
    await dialog.setProps({ customButtons: {} });
    expect(dialog.find('.modal-button').exists()).toBe(false);
  });
});
