/*
 * Checks the signature field on a real page: drawing and clearing, stamping and signing again,
 * refusing, and a reply that comes too late. Each test opens a form with one required field,
 * presses its buttons and compares the stored answer or what the field shows. The dialogs are
 * replaced by spies that say yes unless a test decides otherwise. Much of this happens after a
 * wait, so results are polled.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { dataFiles } from '../../../api/file-tree/data-files';
import { wait } from '../../../core/wait';
import { myNS } from '../../../namespace';
import { find } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { filePath } from '../../../platform/files/path';
import { freshDevice } from '../../../testing/device';
import { answersTo, element, section, showForm } from '../../../testing/open-form';
import { openForm } from '../../open-form';
import type { AnswerRecord } from '../../types';

freshDevice();
// The stamp files below are written for the same user, 31, since resignWithStamp looks in the
// folder of the session's user.
myNS.session.userID = 31;

const line = { mx: 10, my: 60, lx: 90, ly: 60 };
const picture = 'data:image/png;base64,iVBORw0KGgo=';
const field = element('formSignature', { question: 'Customer', required: 1 });
let page: HTMLElement;

/**
 * `more` is merged into the answer record beside its value, as the flag of a picture has to be.
 */
const open = async (value: unknown, more: Partial<AnswerRecord> = {}): Promise<void> => {
  const answers = answersTo(field, { 0: value });
  Object.assign(answers[field.id]?.[0] ?? {}, more);
  page = await showForm([section([field])], answers);
};
/**
 * Leaves the flag out when it isn't set, so that an expected answer needs to name it only for a
 * stamp.
 */
const answer = (): Partial<AnswerRecord> => {
  const { value, hasBase64 } = openForm.storeData[field.id]?.[0] ?? {};
  return { value, ...(hasBase64 !== undefined && { hasBase64 }) };
};
const press = (name: string): void => find(page, `.formSignature-${name}`).click();
/**
 * Gives "IMG" for a stamp and "CANVAS" for a pad.
 */
const shown = (): string | undefined =>
  page.querySelector('.signature-init > img, .signature-init .pad')?.tagName;

const confirm = vi.spyOn(dialogs, 'confirm');
const alert = vi.spyOn(dialogs, 'alert');
beforeEach(() => {
  // The reset also forgets earlier calls, so each test counts its questions from zero. The 1 is
  // the first button, a yes.
  confirm.mockReset().mockResolvedValue(1);
  alert.mockReset().mockResolvedValue();
});
afterEach(() => openForm.clear());

test('what is drawn is the answer, and clearing takes it back', async () => {
  // An empty object of strokes counts as unsigned, just like an empty list.
  await open({ json: {} }, { required: 1 });
  const isAnswered = (): boolean => openForm.objects.formObject.validate(field.id, 0);
  expect(isAnswered()).toBe(false);
  expect(page.textContent).toContain('Please draw signature');

  const pad = find(page, '.pad');
  const { left, top } = pad.getBoundingClientRect();
  // Measured from the pad's corner, so the stroke is stored at 20, 30 wherever the pad lies on the
  // page.
  const at = { clientX: left + 20, clientY: top + 30, bubbles: true };
  pad.dispatchEvent(new PointerEvent('pointerdown', at));
  pad.dispatchEvent(new PointerEvent('pointerup', at));
  // A press without any movement still leaves a mark, one pixel long: from 20 to 21.
  expect(answer()).toEqual({ value: { json: [{ mx: 20, my: 30, lx: 21, ly: 30 }] } });
  expect(isAnswered()).toBe(true);

  find(page, '.clearButton').click();
  expect(answer()).toEqual({ value: { json: [] } });
});

test('a stamp takes the place of a drawing, and goes when it is signed again', async () => {
  await dataFiles.write(filePath('user', 31, 'signature.base64'), picture);
  await open({ json: [line] });
  press('resign-stamp');
  await expect.poll(shown).toBe('IMG');
  expect(answer()).toEqual({ value: { base64: picture }, hasBase64: true });

  // Opened anew, so this picture is drawn from the stored answer and not by the press above.
  await open({ base64: picture }, { hasBase64: true });
  expect(find<HTMLImageElement>(page, '.signature-init > img').src).toBe(picture);
  press('resign');
  await expect.poll(shown).toBe('CANVAS');
  expect(answer()).toEqual({ value: { json: [] } });
  expect(confirm.mock.lastCall).toEqual([
    'Are you sure you wish to resign? This will clear out the previous signature.',
    'Overwrite?',
    'Yes,No',
  ]);
});

test('without a stamp, or a yes, the drawing stays', async () => {
  // An earlier test may have left its stamp behind.
  await dataFiles.removeFile(filePath('user', 31, 'signature.base64'));
  await open({ json: [line] });
  press('resign-stamp');
  await expect.poll(() => alert.mock.lastCall?.[1]).toBe('No Signature Found');
  // The second button, a no. The first press was answered with yes and stopped only at the missing
  // file.
  confirm.mockResolvedValue(2);
  press('resign');
  press('resign-stamp');
  // One question from the first press and two that were refused.
  await expect.poll(() => confirm.mock.calls.length).toBe(3);
  expect([answer(), shown()]).toEqual([{ value: { json: [line] } }, 'CANVAS']);
});

test('a picture that arrives late stays out of the form that has been opened since', async () => {
  await dataFiles.write(filePath('user', 31, 'signature.base64'), picture);
  await open({ json: [line] });
  // Becomes the promise's own resolve, so the test chooses when the dialog is answered.
  let say = (_button: number): void => {};
  confirm.mockReturnValue(
    new Promise((resolve) => {
      say = resolve;
    }),
  );
  press('resign-stamp');
  await expect.poll(() => confirm.mock.calls.length).toBe(1);
  // The same field with the same drawing is opened while the question still waits. Only the new
  // formGUID tells the two forms apart.
  await open({ json: [line] });
  openForm.formGUID = crypto.randomUUID();
  say(1);
  await wait();
  // Whoever asks for the picture after the field has it after the field.
  await (await dataFiles.read(filePath('user', 31, 'signature.base64'))).text();
  await wait();
  expect(answer()).toEqual({ value: { json: [line] } });
});
