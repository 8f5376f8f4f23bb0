/*
 * Drives the photo field through a form on the page: the tests tap its buttons, then look at the
 * answer, the stored files, the dialogs and the toast. Each test calls open() first, as that sets
 * the field and the page which the small helpers read. Chosen pictures come from a replaced file
 * chooser, and some tests also replace dataFiles.write to make it fail or wait. Work goes on after
 * a tap, so results are mostly polled for. The sketch tool is played by the tests, with window
 * messages.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { dataFiles, exists, inFolder } from '../../../api/file-tree/data-files';
import { quillavenState } from '../../../namespace';
import { find, openPopups } from '../../../page-kit';
import { DeviceFullError } from '../../../platform/device-full';
import { fileChooser } from '../../../platform/file-chooser';
import { sampleCompany, type TestCompany } from '../../../testing/company';
import { freshDevice } from '../../../testing/device';
import { answersTo, element, section, showForm, text } from '../../../testing/open-form';
import { openForm } from '../../open-form';
import type { FormElement } from '../../types';
import type { Photo } from './photos';

freshDevice();

const FOLDER = '1700000000123';
let company: TestCompany;
let field: FormElement;
let page: HTMLElement;

/**
 * Shows a form with a photo field that already holds `img`, and a text field answered 'Red', which
 * the tags can refer to by its name. A second call puts another form in its place.
 */
async function open(img: object = {}, content: object = {}): Promise<void> {
  const colour = text('Colour');
  colour.name = 'colour';
  field = element('formPhoto', { question: 'Photos', defaultTags: '', ...content });
  const answers = [answersTo(field, { 0: { img } }), answersTo(colour, { 0: { text: 'Red' } })];
  page = await showForm([section([field, colour])], ...answers);
  Object.assign(openForm, { storeID: FOLDER, formGUID: crypto.randomUUID() });
}

beforeEach(async () => {
  company = await sampleCompany();
});
// Popups and dialogs hang on the document, so one left open would be found by the next test.
afterEach(() => {
  vi.restoreAllMocks();
  for (const popup of openPopups()) popup.close();
  for (const dialog of document.querySelectorAll('dialog')) dialog.close();
});

const tap = (at: string): void => find(document, `.${at}`).click();
const count = (): string | null | undefined => page.querySelector('.formPhoto-count')?.textContent;
const photos = (): Record<string, Photo> =>
  (openForm.getValue(field.id, 0) as { img: Record<string, Photo> }).img;
const dialogText = (): string | null | undefined => document.querySelector('dialog')?.textContent;
const press = (button: string): void =>
  [...document.querySelectorAll<HTMLElement>('dialog button')]
    .find(({ textContent }) => textContent === button)
    ?.click();

/**
 * A picture with real content, so its size is above 0 and it isn't treated as a failed import.
 */
async function jpeg(name = 'image.JPG'): Promise<File> {
  const canvas = new OffscreenCanvas(40, 30);
  canvas.getContext('2d')?.fillRect(0, 0, 9, 9);
  const type = 'image/jpeg';
  return new File([await canvas.convertToBlob({ type })], name, { type });
}
/**
 * The next pickings give these files, until choose is called again or the mocks are restored.
 */
const choose = (...chosen: File[]): void =>
  void vi.spyOn(fileChooser, 'open').mockResolvedValue(chosen);

// Slots 1 and 5 are taken, so the new photo gets 6 and not the gap at 2. Of the tags, [colour]
// becomes the answer 'Red', and [gone], which names no field, is left out.
test('a photo from the camera takes the next slot, with its tags and the time', async () => {
  await open({ 1: {}, 5: {} }, { defaultTags: 'roof, [colour], [gone]' });
  choose(await jpeg());
  tap('formPhoto-camera');
  await expect.poll(count).toBe('3 Photos Attached');
  const photo = photos()[6];
  expect(photo).toMatchObject({ notes: '', tags: { roof: 'roof', Red: 'Red' } });
  // The name is made of the time in seconds, the field, the slot and the repeat index, in that
  // order.
  expect(photo?.file).toMatch(new RegExp(`^\\d{10}\\.${field.id}\\.6\\.0\\.jpg$`));
  expect(photo?.date).toMatch(/^\w{3} \w{3} \d\d \d{4} \d\d:\d\d:\d\d GMT[+-]\d{4} \(.+\)$/);
  expect((await exists(FOLDER, String(photo?.file)))?.size).toBeGreaterThan(0);
});

// Both calls start before either has stored anything. The lock on the answer makes the second
// wait, so it finds slot 1 taken and gets 2.
test('two photos at the same time take two slots', async () => {
  await open();
  const button = find(page, '.formPhoto-camera');
  const { addPhoto } = openForm.objects.formPhoto;
  const done = vi.fn();
  await Promise.all([addPhoto(button, await jpeg(), done), addPhoto(button, await jpeg(), done)]);
  expect(done.mock.calls).toEqual([[photos()[1]?.file], [photos()[2]?.file]]);
});

// The empty picture uses up no slot, so the first import fills 1 and 2. In the second, d.jpg gets
// slot 3 and e.jpg would get 4, where the write fails.
test('an import goes on past an empty picture, and ends with one that can’t be kept', async () => {
  await open();
  choose(await jpeg('a.jpg'), new File([], 'b.heic'), await jpeg('c.jpg'));
  tap('formPhoto-import');
  await expect.poll(dialogText).toContain('A photo failed to import, please try again.');
  // The import waits for this dialog, so c.jpg comes only after the press.
  press('Ok');
  // The offer is a button inside the count, so its text is part of what is read.
  await expect.poll(count).toBe('2 Photos AttachedDraw on the new ones');
  const asked = messageOf('formSketch');
  find(page, '.formPhoto-count button').click();
  expect((await asked).payload.imageURIs).toHaveLength(2);

  const write = dataFiles.write;
  vi.spyOn(dataFiles, 'write').mockImplementation(async (path, content) => {
    if (/\.4\.0\.jpg$/.test(path)) throw new DeviceFullError();
    return write(path, content);
  });
  choose(await jpeg('d.jpg'), await jpeg('e.jpg'));
  tap('formPhoto-import');
  await expect.poll(dialogText).toContain('no room left');
  // What was kept before the failure stays, but there is no offer to draw, as an import that ends
  // early gives no names.
  expect(count()).toBe('3 Photos Attached');
});

// The writes are held back until another form is open. The first picture is then found to belong
// to a closed form, and the second isn't begun.
test('what is still being added when the form is left gets into no other', async () => {
  await open();
  const { promise: isLeft, resolve: leave } = Promise.withResolvers<void>();
  const write = dataFiles.write;
  vi.spyOn(dataFiles, 'write').mockImplementation(async (path, content) => {
    // Only pictures wait; the other writes that opening a form may need go through.
    if (path.endsWith('.jpg')) await isLeft;
    return write(path, content);
  });
  choose(await jpeg('a.jpg'), await jpeg('b.jpg'));
  tap('formPhoto-import');
  await expect.poll(count).toBe('Processing Photos');
  const left = openForm.storeData;
  await open();
  leave();
  // Neither of the two got in: the loop stops at index 0, and 2 - 0 makes 2.
  await expect.poll(() => document.querySelector('.toast')?.textContent).toContain('Missing: 2');
  // `field` is the one of the second form by now, and its answer must still be empty.
  expect([left[field.id], photos()]).toEqual([undefined, {}]);
});

const image = (slot: number): HTMLImageElement =>
  find(document, `.photo-slide img[data-index="${slot}"]`);

// One photo for each place a picture can come from: a file in the folder, a cached address, the
// form it was copied from, and a name that leads out of the folder and gets no address.
test('the gallery finds each picture where it is, and closes after the last', async () => {
  const there = '1.jpg';
  await dataFiles.write(inFolder(FOLDER, there), await jpeg());
  await open({
    1: { file: there, cacheurl: 'data:,old' },
    2: { file: '2.jpg', cacheurl: 'data:,cached' },
    3: { file: 'tap-before.jpg', copyFrom: 40011 },
    4: { file: '../4.jpg' },
  });
  tap('formPhoto-viewPhotos');
  await expect.poll(() => openPopups().length).toBe(1);
  // A second tap must not open another gallery. If it did, one popup would be left when the last
  // photo is deleted.
  tap('formPhoto-viewPhotos');
  const addresses = [1, 2, 3, 4].map((slot) => image(slot).getAttribute('src'));
  expect(addresses).toEqual([
    expect.stringMatching(/^blob:/),
    'data:,cached',
    `${company.address}file/upload/40011/tap-before.jpg`,
    '',
  ]);
  for (const left of [3, 2, 1]) {
    tap('photo-browser-del');
    await expect.poll(() => Object.keys(photos()).length).toBe(left);
  }
  expect(count()).toBe('1 Photo Attached');
  // Deleting the last photo closes the gallery as well.
  tap('photo-browser-del');
  await expect.poll(openPopups).toEqual([]);
  expect(count()).toBe('No Photos Attached');
  tap('formPhoto-viewPhotos');
  await expect.poll(dialogText).toContain('No Photos in library.');
});

/**
 * Resolves with the first message of this type and then stops listening. Call it before the tap
 * that causes the message, or the message may be gone before anyone hears it.
 */
const messageOf = (type: string): Promise<{ payload: Record<string, unknown> }> =>
  new Promise((resolve) => {
    window.addEventListener('message', function hear({ data }) {
      // Replies of the sketch tool come through the same window and are passed over.
      if (data.type !== type) return;
      window.removeEventListener('message', hear);
      resolve(data);
    });
  });

// Goes round twice: the first drawing replaces a photo that came from form 40011, the second
// starts from the original, which by then lies in this form's folder.
test('a photo is drawn on, and its original stays at hand', async () => {
  await open({ 7: { file: 'tap-before.jpg', copyFrom: 40011, cacheurl: 'data:,old' } });
  const drawn = 'annotate.tap-before.jpg';
  // A marker left over from an earlier drawing of the same name. Saving must remove it, as checked
  // below.
  await dataFiles.write(inFolder(FOLDER, `${drawn}.synced`), 'ok');
  tap('formPhoto-viewPhotos');
  await expect.poll(() => openPopups().length).toBe(1);

  const asked = messageOf('formSketch');
  tap('photo-browser-annotate');
  // The field and the repeat index arrive as texts, and toEqual would not accept numbers for them.
  const canvasElement = { objectId: String(field.id), repeatedIndex: '0' };
  const meta = { storeID: FOLDER, refreshGallery: '7' };
  expect(await asked).toEqual({
    type: 'formSketch',
    event: 'annotate',
    payload: { imageURIs: ['data:,old'], canvasElement, meta },
  });

  // Plays the sketch tool: sends a picture back under the name of the file that was drawn on.
  const save = async (fileName: string): Promise<void> => {
    const imagePayload = { page: { imageData: await jpeg(), meta: { fileName, ...meta } } };
    const data = { formData: canvasElement, pageData: { imageURIs: [], meta, imagePayload } };
    window.postMessage({ type: 'form-sketch-annotate', event: 'save', data });
  };
  const saved = vi.fn();
  openForm.saveForm = saved;
  await save('tap-before.jpg');
  // The copyFrom and cacheurl are gone, since the drawn picture lies with this form.
  await expect.poll(() => photos()[7]).toEqual({ file: drawn });
  await expect.poll(() => image(7).src).toMatch(/^blob:/);
  expect(await exists(FOLDER, `${drawn}.synced`)).toBeUndefined();
  // The original is fetched in the background after the photo has changed, so it may arrive later.
  await expect.poll(() => exists(FOLDER, 'tap-before.jpg')).toBeDefined();

  const original = messageOf('formSketch');
  tap('photo-browser-annotate');
  await expect.poll(dialogText).toContain('annotated version or the original?');
  press('Original Version');
  expect((await original).payload.imageURIs).toEqual([`${FOLDER}/tap-before.jpg`]);
  // The photo now carries the drawn name, so keepDrawn doesn't find it by 'tap-before.jpg' and has
  // to match it by the name of the drawing.
  await save('tap-before.jpg');
  await expect.poll(() => saved.mock.calls.length).toBe(2);
  // Drawing again keeps one 'annotate.' in front, not two.
  expect(photos()[7]).toEqual({ file: drawn });
});

// The photo is required, so handing in can only succeed if submit waits for the picture that is
// still being stored.
test('a form is handed in with the photo that was taken a moment before', async () => {
  await open({}, { required: 1 });
  quillavenState.offlineMode = true;
  choose(await jpeg());
  tap('formPhoto-camera');
  // Shows only that the chooser was opened, not that the photo has been kept, so submit starts
  // while that is under way.
  await expect.poll(() => vi.mocked(fileChooser.open).mock.calls.length).toBe(1);
  await openForm.submit();
  expect([count(), openForm.submitModal]).toEqual(['1 Photo Attached', expect.anything()]);
});
