/*
 * Runs the back button and Escape handlers in a real browser page, with popups, panels and dialogs
 * opened through the app's own functions. Page actions and some screen methods are replaced by
 * recorders that push a phrase to `asked`, so a test can check both what closed and what was
 * asked, in order. A recorder closes nothing, which is why tests close such a popup by hand before
 * the next press. Setup empties the record and hooks up the handlers; teardown closes popups and
 * removes the page objects put on `window`.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { form } from '../../api/form';
import {
  backActions,
  createPicker,
  leftPanel,
  openPopup,
  openPopups,
  PhotoBrowser,
  pages,
  preloader,
} from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { createVirtualListPopup, VLISTRENDER } from '../list-popup/virtual-list-popup';
import { showSMSPopup } from '../messages/sms-popup';
import { showDialogPopup } from '../popups/dialog-popup';
import { generatePopup } from '../popups/generic-popup';
import { spawnSecurityPad } from '../popups/security-pad';
import tGenericPopupExtra from '../popups/tGenericPopupExtra.hbs';
import { syncbar } from '../syncbar/syncbar';
import '../tTag.hbs';
import { backButtonRouter, closeByEscape } from './back-button';

/** What the screens were asked to do, in order. */
let asked: string[];

const ask = (what: string) => (): void => {
  asked.push(what);
};
/**
 * Dispatching runs the listeners before it returns, so tests can check the result right after a
 * press. Only what waits for a confirm dialog comes later.
 */
const press = (): void => {
  document.dispatchEvent(new Event('backbutton', { cancelable: true }));
};
const show = (name: string, content = ''): void => {
  pages.open(name, `<div class="page">${content}</div>`);
};
const openIds = (): string[] => openPopups().map(({ element }) => element.id);

beforeEach(() => {
  asked = [];
  // These are the pages on which the tests press back. Their real actions are overwritten, so
  // leaving a page is just a phrase in `asked`.
  for (const page of ['form', 'index', 'jobedit', 'joblist']) {
    backActions[page] = ask(`leave the page ${page}`);
  }
  // The DOM ignores a listener that is already registered, so repeating this before each test
  // still handles a press once.
  document.addEventListener('backbutton', backButtonRouter);
  document.addEventListener('keydown', closeByEscape);
});
afterEach(() => {
  for (const popup of openPopups()) popup.close();
  // The router compares popups with those held by these page objects, so one left behind could
  // change which layer answers in a later test.
  for (const name of ['formPage', 'settingsPage', 'previewPage', 'canvasAdvancedPage'] as const) {
    delete window[name];
  }
});

test('closes one popup after the other from the top, then leaves the page', () => {
  show('jobedit');
  leftPanel.open();
  syncbar.show();
  document.querySelector<HTMLElement>('.sync-strip')?.click();
  createVirtualListPopup('Clients', [], '', VLISTRENDER.renderClientListNoSwipe, 'clients');
  openPopup(tGenericPopupExtra({ id: 'new-client', title: 'New Client' }));
  createPicker([{ values: [1] }]).open();

  // Each entry lists the popups still open after one press. The first press takes the picker,
  // which was opened last, so all three named popups remain.
  for (const left of [
    ['syncPage', 'clients', 'new-client'],
    ['syncPage', 'clients'],
    ['syncPage'],
    [],
  ]) {
    press();
    expect(openIds()).toEqual(left);
  }
  press();
  // The panel was opened before the popups and so waits until they are gone. Closing it uses up a
  // press of its own, and the page is not left yet.
  expect([leftPanel.isOpen, asked]).toEqual([false, []]);
  press();
  expect(asked).toEqual(['leave the page jobedit']);
});

// The reverse of the order above: here the panel is opened last, so it goes first and the drawing
// stays.
test('the side panel goes before the popup from which it was opened', () => {
  show('jobedit');
  openPopup('<div class="popup" id="drawing"></div>');
  leftPanel.open();
  press();
  expect([leftPanel.isOpen, openIds()]).toEqual([false, ['drawing']]);
});

test.each(['page', 'popup'])('a form in a %s is left after what lies over it', (place) => {
  show(place === 'page' ? 'form' : 'joblist');
  if (place === 'popup') openPopup('<div class="popup" id="popupForm"></div>');
  const popup = (): ReturnType<typeof openPopup> => openPopup('<div class="popup"></div>');
  Object.assign(window, { formPage: { exit: ask('leave the form') } });

  // From the bottom up the stack is canvas, submission, keypad, preview. The router finds the
  // layer by comparing these very objects with the top popup, so the order of opening decides the
  // order of the answers.
  const canvas = popup();
  Object.assign(window, {
    canvasAdvancedPage: { modalView: canvas, exit: ask('leave the canvas') },
  });
  const submit = popup();
  const keypad = spawnSecurityPad(
    () => {},
    () => {},
  );
  Object.assign(form, {
    submitModal: submit,
    submitCancel: ask('cancel the submission'),
    securityKeypadModal: keypad,
    securityKeypadModalBack: false,
  });
  const preview = popup();
  Object.assign(window, { previewPage: { modalView: preview, close: ask('close the preview') } });

  press();
  preview.close();
  press();
  // With `securityKeypadModalBack` false the keypad takes the press but stays. Once the flag is
  // true, the next press closes it and clears both the keypad and the flag.
  expect(openPopups()).toContain(keypad);
  form.securityKeypadModalBack = true;
  press();
  expect(openPopups()).not.toContain(keypad);
  expect(form).toMatchObject({ securityKeypadModal: null, securityKeypadModalBack: false });
  press();
  submit.close();
  press();
  canvas.close();
  press();
  // After the canvas is gone, a form page has nothing over it and its page action runs. In a
  // popup, `#popupForm` is still on top, so `formPage.exit` is asked instead.
  expect(asked).toEqual([
    'close the preview',
    'cancel the submission',
    'leave the canvas',
    place === 'page' ? 'leave the page form' : 'leave the form',
  ]);
});

test('who has waited for long stops waiting, and stays on the page', async () => {
  show('joblist');
  // An `after` of 0 lets the button show without a real wait. The press then clicks that button,
  // and the page is left only by the press after the preloader has ended.
  const wayOut = { after: 0, text: 'Stop waiting', take: ask('stop waiting') };
  const endPreloader = preloader.showWithWayOut('Loading...', wayOut);
  await expect.element(page.getByRole('button', { name: 'Stop waiting' })).toBeVisible();
  press();
  endPreloader();
  press();
  expect(asked).toEqual(['stop waiting', 'leave the page joblist']);
});

test('leaves a press to those who hear it themselves', () => {
  show('joblist', '<div class="form-sketch"></div>');
  press();
  show('joblist');
  window.inNewSettings = true;
  press();
  expect(asked).toEqual([]);
  // Teardown does not touch this flag, so the test puts it back itself. The press that follows
  // shows that nothing else was holding the page.
  window.inNewSettings = false;
  press();
  expect(asked).toEqual(['leave the page joblist']);
});

test('Escape asks what a back press asks, and never leaves the page', async () => {
  show('joblist');
  openPopup('<div class="popup" id="popupForm"></div>');
  Object.assign(window, { formPage: { exit: ask('leave the form') } });
  openPopup('<div class="popup" id="sheet"></div>');
  // Not awaited, so the alert is still open when the first Escape arrives. That key closes the
  // alert alone and leaves both popups.
  void dialogs.alert('Saved.');
  const pressEscape = (): Promise<void> => userEvent.keyboard('{Escape}');

  await pressEscape();
  expect([document.querySelector('dialog'), openIds()]).toEqual([null, ['popupForm', 'sheet']]);
  await pressEscape();
  expect([openIds(), asked]).toEqual([['popupForm'], []]);
  await pressEscape();
  // The form popup was only asked to leave, so it is closed by hand. The last Escape then finds no
  // layer and adds nothing to `asked`.
  openPopups()[0]?.close();
  await pressEscape();
  expect(asked).toEqual(['leave the form']);
});

test('a note or message that was begun goes only once people say so', async () => {
  show('joblist');
  const note = { type: 'textarea', title: 'Note', name: 'note' } as const;
  const openNote = (): void => {
    showDialogPopup({ title: 'Add Note', sendText: 'Add Note', elements: [note] });
  };
  openNote();
  // An untouched note counts as no text, so the press falls through to the layer for ordinary
  // popups and closes it without a question.
  press();
  expect(openPopups()).toEqual([]);

  openNote();
  await userEvent.type(page.getByLabelText('Note', { exact: true }), 'Ring at number 12.');
  press();
  await page.getByRole('button', { name: 'No', exact: true }).click();
  expect(openPopups()).toHaveLength(1);
  press();
  await page.getByRole('button', { name: 'Yes' }).click();
  // The popup closes after the answer to the confirm dialog has come back, hence the polling
  // instead of a direct check.
  await expect.poll(openPopups).toEqual([]);

  showSMSPopup();
  await userEvent.type(page.getByRole('textbox', { name: 'SMS' }), 'On my way.');
  press();
  await page.getByRole('button', { name: 'No', exact: true }).click();
  expect(openPopups()).toHaveLength(1);
});

test('the older settings ask first, photos close, and the welcome tour stays', () => {
  show('index');
  const settings = openPopup('<div class="popup generic-popup"></div>');
  Object.assign(window, {
    settingsPage: { popupModal: settings, closePopup: ask('leave the settings') },
  });
  press();
  expect(asked).toEqual(['leave the settings']);
  settings.close();

  // Starts as true to show that closing the photos by a back press also resets the loading flag on
  // the form's photo viewer.
  const viewPhotos = { inLoading: true };
  Object.assign(form, { events: { formPhoto: { viewPhotos } } });
  new PhotoBrowser({ photos: [{ url: 'data:,', index: 0 }] });
  press();
  expect([openPopups(), viewPhotos.inLoading]).toEqual([[], false]);

  // The tour is excluded from the last layer, so no layer takes the press. The popup stays open,
  // yet the action of the page beneath it still runs.
  generatePopup('quillaven-onboard', false, 'tTag');
  press();
  expect(openIds()).toEqual(['quillaven-onboard']);
  expect(asked).toEqual(['leave the settings', 'leave the page index']);
});
