/*
 * Runs the dialog popup in a page: fills its fields, taps its buttons and checks what reaches the
 * callbacks. The dialog keeps its popup and both callbacks on `window`, so the tests share that
 * state. A dialog left open by one test is closed when the next test shows its own.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { openPopups } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { freshDevice } from '../../testing/device';
import { pick } from '../../testing/pick';
import { closeDialogPopup, showDialogPopup } from './dialog-popup';

// Hoisted above the imports, so that modules which look at the user agent while they load already
// see Android.
vi.hoisted(() => vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue('Android'));

beforeAll(freshDevice);

test('hands over the answers by name and waits for its caller', () => {
  const answers = vi.fn();
  const { element } = showDialogPopup(
    {
      title: 'Reschedule',
      titleHTML: '<b>Gate</b><img src="x" onerror="steal()">',
      sendText: 'Save',
      elements: [
        { type: 'label', title: 'Company', text: '<b>Acme</b>' },
        { type: 'text', name: 'name', id: 'the-name' },
        { type: 'textarea', name: 'note', height: 300 },
        { type: 'date', name: 'date' },
        { type: 'select', name: 'reason', options: { rain: 'Rain', away: 'Nobody home' } },
        { type: 'checkbox', name: 'tell', title: 'Tell them', checked: true },
        { type: 'checkbox', name: 'call', title: 'Call them' },
      ],
    },
    answers,
    null,
    'reschedule',
  );
  expect(element.id).toBe('reschedule');
  expect(element.querySelector('output')?.textContent).toBe('<b>Acme</b>');
  expect(element.querySelector('img')).toBeNull();
  expect(element.querySelector('textarea')?.offsetHeight).toBe(300);

  (element.querySelector('#the-name') as HTMLInputElement).value = 'Roof';
  (element.querySelector('select') as HTMLSelectElement).selectedIndex = 1;
  pick(element.querySelector('[name=date]'), '2024-03-05');
  element.querySelector<HTMLElement>('.dialog-go')?.click();
  // The second option, index 1, answers with its key "away" and not its text. The unticked `call`
  // box and the label, which has no name, add nothing.
  expect(answers).toHaveBeenCalledWith({
    name: 'Roof',
    note: '',
    date: '5th Mar 2024',
    reason: 'away',
    tell: '1',
  });
  // `answers` returns no promise, so the dialog has nothing to wait for and stays open until its
  // caller closes it.
  expect(openPopups()).toHaveLength(1);
});

test('sends once at a time, and tells a refusal over what was typed', async () => {
  const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
  // Filled in as soon as `send` runs, because a promise calls its executor at once.
  let refuse: (failure: unknown) => void = () => {};
  const send = vi.fn(() => new Promise((_, reject) => (refuse = reject)));
  const { element, close } = showDialogPopup(
    { title: 'Note', sendText: 'Save', elements: [] },
    send,
  );
  const go = element.querySelector<HTMLElement>('.dialog-go');
  go?.click();
  go?.click();
  expect(send).toHaveBeenCalledOnce();

  refuse({ msg: 'Not yours.' });
  await vi.waitFor(() => expect(alert).toHaveBeenCalledExactlyOnceWith('Not yours.', 'Error'));
  expect(openPopups()).toHaveLength(1);
  // The button wakes up in a `finally` after the alert, so one tap straight away could be lost.
  // Extra taps do no harm: the second promise stays pending.
  await vi.waitFor(() => {
    go?.click();
    expect(send).toHaveBeenCalledTimes(2);
  });
  close();
});

test('tells its caller of a close, unless the caller no longer cares', () => {
  const onCancel = vi.fn();
  const dialog = { title: 'Note', sendText: 'Save', elements: [] };
  showDialogPopup(dialog, null, onCancel)
    .element.querySelector<HTMLElement>('.dialog-close')
    ?.click();
  expect(onCancel).toHaveBeenCalledOnce();

  showDialogPopup(dialog, null, onCancel);
  // Without this, `closeDialogPopup` would call `onCancel` a second time.
  window.DIALOG_CANCEL = null;
  closeDialogPopup();
  expect(onCancel).toHaveBeenCalledOnce();
  expect(openPopups()).toEqual([]);
});
