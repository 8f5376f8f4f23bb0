/*
 * Drives the sketch editor in a real browser, from the message that opens it to the files and the
 * answer that it leaves behind. A test lays out a form with one field through `open`, posts a
 * message with `ask`, and then clicks what appears. Results are read back from the open form, the
 * device's files and the page. The helpers share `field`, so `open` has to come before `ask` and
 * `answer`.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { saved } from '../../api/db/form/saved';
import { dataFiles, exists, inFolder } from '../../api/file-tree/data-files';
import { openForm } from '../../form/open-form';
import type { FormElement } from '../../form/types';
import { openPopup } from '../../page-kit';
import { DeviceFullError } from '../../platform/device-full';
import { beginSession } from '../../records/session';
import { allHeard } from '../../testing/all-heard';
import { sampleCompany } from '../../testing/company';
import { freshDevice } from '../../testing/device';
import { answersTo, element, section, showForm } from '../../testing/open-form';
import './FormSketchInjection';
import './open-editor';

freshDevice();

const FOLDER = '1700000000123';
let field: FormElement;

/**
 * `content` is spread last, so a test can override the defaults. The form also gets a record among
 * the saved ones, whose id goes to `openForm`. `saveForm` is a mock, so keeping a sketch doesn't
 * set off a save of the form itself.
 */
async function open(type: string, value: object, content: object = {}): Promise<void> {
  field = element(type, { question: 'Plan', defaultTags: '', icons: [], ...content });
  await showForm([section([field])], answersTo(field, { 0: value }));
  const { insertID } = await saved.new.promise(null, 523, 1, 0, 'Ladders');
  await saved.update.promise(insertID, { syncSFID: 40023 });
  const formGUID = crypto.randomUUID();
  Object.assign(openForm, { formSaveID: insertID, storeID: FOLDER, formGUID, saveForm: vi.fn() });
}

/**
 * A posted message is delivered after the call, not during it, so whatever follows has to wait for
 * its effect.
 */
function ask(event: 'init' | 'annotate', more: object = {}): void {
  const canvasElement = { objectId: String(field.id), repeatedIndex: '0' };
  window.postMessage({ type: 'formSketch', event, payload: { canvasElement, ...more } });
}

const editors = (): number => document.querySelectorAll('.form-sketch').length;
const button = (id: string) => page.getByTestId(id);
/**
 * The click waits for the button, so this may follow `ask` at once. It doesn't wait for the
 * writing to end: for that, tests poll the toast.
 */
const save = (): Promise<void> => button('toolbar.form-sketch-save').click();
const answer = () => openForm.getValue(field.id, 0) as Record<string, object>;
const waitingFor = (): string | null | undefined =>
  document.querySelector('.preloader-title')?.textContent;
const toast = (): string | null | undefined => document.querySelector('.toast')?.textContent;

async function exit(): Promise<void> {
  await button('main-menu.button').click();
  await button('main-menu.form-sketch-exit').click();
}

/**
 * Decodes the file, so these are the picture's real pixels, and a broken file makes the test fail.
 */
async function sizeOf(file: string): Promise<number[]> {
  const { width, height } = await createImageBitmap((await exists(FOLDER, file)) as File);
  return [width, height];
}

async function keepPhoto(file: string, type: string): Promise<void> {
  const canvas = new OffscreenCanvas(40, 30);
  canvas.getContext('2d')?.fillRect(0, 0, 9, 9);
  await dataFiles.write(inFolder(FOLDER, file), await canvas.convertToBlob({ type }));
}

beforeEach(async () => void (await sampleCompany()));
afterEach(() => {
  // This also closes an editor that is still open, as the end of the first test shows.
  beginSession();
  vi.restoreAllMocks();
  for (const dialog of document.querySelectorAll('dialog')) dialog.close();
  document.querySelector('.toast')?.remove();
});

test('a field’s sketch is drawn, kept and opened again', async () => {
  await open('formCanvas', {}, { width: 1000, height: 700, displayGrid: true });
  ask('init');
  // The second request must not open a second editor: the count below is 1.
  ask('init');
  await save();
  await expect.poll(toast).toBe('Saved.');
  // Whoever reads it may switch the phone off.
  expect(await (await exists(FOLDER, 'data.json'))?.text()).toContain('jsonPayload');
  const { pageData } = answer().sketch as { pageData: Record<string, string> };
  const [page1 = '', picture = ''] = Object.entries(pageData)[0] ?? [];
  // 1000 by 700 comes out as 63 × 16 by 44 × 16, each side at the next multiple of 16.
  expect(await sizeOf(picture)).toEqual([1008, 704]);
  expect([editors(), document.body.style.overflow]).toEqual([1, 'hidden']);
  await exit();
  await expect.poll(editors).toBe(0);
  expect(document.body.style.overflow).toBe('');

  // Left there, the first toast would satisfy the next poll before the second save is done.
  document.querySelector('.toast')?.remove();
  ask('init');
  await save();
  await expect.poll(toast).toBe('Saved.');
  expect(answer().sketch).toMatchObject({ pageData: { [page1]: expect.any(String) } });
  beginSession();
  expect([editors(), document.body.style.overflow]).toEqual([0, '']);
});

test('a sketch stays closed while people are asked whether to submit the form', async () => {
  await open('formCanvas', {}, { displayGrid: true });
  const question = openPopup('<div class="popup">Submit Form</div>');
  openForm.submitModal = question;
  // Listens before asking, so that the message can't be missed. Without the wait, a count of 0
  // would prove nothing, as the request might not have been heard yet.
  const heard = new Promise((resolve) => addEventListener('message', resolve, { once: true }));
  ask('init');
  await heard;
  await allHeard();
  expect(editors()).toBe(0);

  // `submitModal` isn't reset here: that the popup is closed has to be enough.
  question.close();
  ask('init');
  await expect.poll(editors).toBe(1);
});

test('a sketch that opened while people were leaving the form goes with it', async () => {
  await open('formCanvas', {}, { displayGrid: true });
  ask('init');
  await expect.poll(editors).toBe(1);
  openForm.clear();
  // Checked without polling: the editor must be gone as soon as the form is cleared.
  expect(editors()).toBe(0);
});

test('people are asked before they leave a drawing that the device had no room for', async () => {
  await open('formCanvas', {}, { displayGrid: true });
  ask('init');
  await expect.element(button('toolbar.form-sketch-save')).toBeVisible();
  // Taken before the spy replaces it, or the mock would call itself without end. Other files are
  // still written; just the picture is refused.
  const write = dataFiles.write;
  vi.spyOn(dataFiles, 'write').mockImplementation(async (path, content) => {
    if (path.endsWith('.png')) throw new DeviceFullError();
    return write(path, content);
  });
  await save();
  await expect.poll(() => document.querySelector('dialog')?.textContent).toContain('no room');
  await page.getByRole('button', { name: 'Ok' }).click();
  expect(toast()).toBeUndefined();
  await exit();
  await expect.element(page.getByText('There are unsaved changes')).toBeVisible();
  await page.getByRole('button', { name: 'Cancel' }).click();
  expect(editors()).toBe(1);
});

test('nobody goes on drawing once they have asked to leave while the drawing is saved', async () => {
  await open('formCanvas', {}, { displayGrid: true });
  ask('init');
  await expect.element(button('toolbar.form-sketch-save')).toBeVisible();
  const { write } = dataFiles;
  // Holds every write until `giveRoom` is called, so that the exit falls in the middle of the
  // save.
  const { promise: hasRoom, resolve: giveRoom } = Promise.withResolvers<void>();
  vi.spyOn(dataFiles, 'write').mockImplementation(async (path, content) => {
    await hasRoom;
    return write(path, content);
  });
  await save();
  await exit();
  await expect.poll(waitingFor).toBe('Saving...');
  giveRoom();
  await expect.poll(editors).toBe(0);
  expect(waitingFor()).toBeUndefined();
});

test('a drawing that is out of reach is not replaced by an empty one', async () => {
  // The test writes no file of that name, so the answer points to a drawing that can't be read.
  await open('formCanvas', { version: '2', sketch: { jsonPayload: '9.0.canvas.1.json' } });
  ask('init');
  await page.getByRole('button', { name: 'Exit' }).click();
  expect(editors()).toBe(0);
  expect(answer().sketch).toEqual({ jsonPayload: '9.0.canvas.1.json' });
});

test('nobody draws on the sheet whose place the photos are about to take', async () => {
  const img = { 0: { file: 'a.png' } };
  await open('formPhoto', { img });
  await keepPhoto('a.png', 'image/png');
  const { promise: arrival, resolve: arrive } = Promise.withResolvers<void>();
  // Holds up just the first decoding; later ones run as usual.
  vi.spyOn(Image.prototype, 'decode').mockReturnValueOnce(arrival);
  ask('annotate', { imageURIs: [`${FOLDER}/a.png`] });
  await expect.poll(waitingFor).toBe('Loading photos...');
  arrive();
  await expect.element(button('page-menu.button')).toHaveTextContent('Photo 1');
  expect(waitingFor()).toBeUndefined();
});

test('photos are drawn on, each in its own format, and one that is lost is left out', async () => {
  // Entry 1 gets no file on the device. The other two must keep their numbers, 0 and 2, when the
  // annotated pictures take their place.
  const img = { 0: { file: 'a.PNG' }, 1: { file: 'lost.jpg' }, 2: { file: 'b.jpg' } };
  await open('formPhoto', { img });
  await keepPhoto('a.PNG', 'image/png');
  await keepPhoto('b.jpg', 'image/jpeg');
  const imageURIs = Object.values(img).map(({ file }) => `${FOLDER}/${file}`);
  ask('annotate', { imageURIs, meta: { storeID: FOLDER } });
  await expect.element(button('page-menu.button')).toHaveTextContent('Photo 1');
  await save();
  await expect.poll(toast).toBe('Saved.');
  expect(answer().img).toMatchObject({
    0: { file: 'annotate.a.PNG' },
    2: { file: 'annotate.b.jpg' },
  });
  expect(await sizeOf('annotate.b.jpg')).toEqual([40, 30]);
  // A PNG file starts with the byte 0x89 and then these three letters, so bytes 1 to 3 tell the
  // real format, whatever the name says.
  const start = await (await exists(FOLDER, 'annotate.a.PNG'))?.slice(1, 4).text();
  expect(start).toBe('PNG');
});
