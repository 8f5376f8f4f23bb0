/*
 * Tests the sketch field against a sample company and a fresh device, through both of its ways of
 * drawing. Sketches arrive as window messages and end up as files named in the answer; the classic
 * page is replaced by an object that records what it is given. `open` must come first in each
 * test, since it sets the field, the page and the ids that the helpers use.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { saved } from '../../../api/db/form/saved';
import { dataFiles, exists, inFolder } from '../../../api/file-tree/data-files';
import { myNS } from '../../../namespace';
import { find } from '../../../page-kit';
import { DeviceFullError } from '../../../platform/device-full';
import { sampleCompany, type TestCompany } from '../../../testing/company';
import { freshDevice } from '../../../testing/device';
import { answersTo, element, section, showForm } from '../../../testing/open-form';
import { openForm } from '../../open-form';
import type { FormElement } from '../../types';
import type { ClassicCanvas } from './classic';

freshDevice();

const FOLDER = '1700000000123';
const settings = { width: 1024, height: 768, gridCol: 32, gridRow: 24, displayGrid: true };
let company: TestCompany;
let field: FormElement;
let page: HTMLElement;

/** Opens a form that the server knows as 40023. */
async function open(value: object = {}): Promise<void> {
  field = element('formCanvas', { question: 'Plan', autoLegend: null, icons: [], ...settings });
  page = await showForm([section([field])], answersTo(field, { 0: value }));
  const { insertID } = await saved.new.promise(null, 523, 1, 0, 'Ladders');
  // The server's id goes into the addresses of downloads, which is why 40023 returns in the paths
  // below.
  await saved.update.promise(insertID, { syncSFID: 40023 });
  const formGUID = crypto.randomUUID();
  // `saveForm` is a mock, so a test can count the saves without running one.
  Object.assign(openForm, { formSaveID: insertID, storeID: FOLDER, formGUID, saveForm: vi.fn() });
}

beforeEach(async () => {
  company = await sampleCompany();
  myNS.session.companyFlags = myNS.companyFlags.FLAG_FORM_SKETCH;
});
afterEach(() => {
  vi.restoreAllMocks();
  // A dialog left open would be found by the next test, which looks for the first one in the
  // document.
  for (const dialog of document.querySelectorAll('dialog')) dialog.close();
});

const stored = (): { sketch?: { jsonPayload: string; pageData: Record<string, string> } } =>
  openForm.getValue(field.id, 0) as object;
const shown = (): number => page.querySelectorAll('.formCanvas-img-display img').length;

async function png(): Promise<Blob> {
  const canvas = new OffscreenCanvas(4, 3);
  // Some browsers refuse to turn a canvas into a blob before it has a rendering context.
  canvas.getContext('2d');
  return canvas.convertToBlob();
}

/** The sketch tool has been asked to save. */
async function draw(text: string, ...pages: string[]): Promise<void> {
  const pngData = await png();
  const data = {
    formData: { objectId: String(field.id), repeatedIndex: '0' },
    formSketch: {
      canvas: { text, shapes: [] },
      pageData: Object.fromEntries(pages.map((name) => [name, { pngData }])),
    },
  };
  // The message is delivered later and the files are written after that, so tests poll for the
  // outcome instead of reading it at once.
  window.postMessage({ type: 'form-sketch-data', event: 'save', data });
}

test('a sketch is kept as a document and a picture of each page, and shown in the form', async () => {
  await open();
  // The page names differ only in characters that many file systems refuse. Each name is hashed
  // into its file name, so both pictures can be written and neither replaces the other.
  await draw('first', 'page:a/b', 'page:a?b');
  await expect.poll(shown).toBe(2);
  const first = stored();
  const { jsonPayload = '', pageData = {} } = first.sketch ?? {};
  expect(first).toEqual({ version: '2', changes: true, sketch: { jsonPayload, pageData } });
  // The ten digits are the save time in whole seconds, raised by one when two saves would share
  // it.
  expect(jsonPayload).toMatch(new RegExp(`^${field.id}\\.0\\.canvas\\.\\d{10}\\.json$`));
  expect(new Set(Object.values(pageData)).size).toBe(2);
  expect(openForm.saveForm).toHaveBeenCalledOnce();
  const { getFormSketchData } = openForm.objects.formCanvas;
  const document = { jsonPayload: { text: 'first', shapes: [] } };
  expect(await getFormSketchData(field.id, 0)).toEqual(document);

  // Kept before the spy takes its place; calling `dataFiles.write` inside the mock would call the
  // mock again.
  const write = dataFiles.write;
  vi.spyOn(dataFiles, 'write').mockImplementation(async (path, content) => {
    // The document is written first and still succeeds, so this save fails halfway, at its
    // picture.
    if (path.endsWith('.png')) throw new DeviceFullError();
    return write(path, content);
  });
  await draw('second', 'page:c');
  await expect.poll(() => find(globalThis.document, 'dialog').textContent).toContain('no room');
  // Compared by identity: the answer is replaced only after the last file is written, so a failed
  // save leaves the very same object.
  expect(stored()).toBe(first);
  expect(await getFormSketchData(field.id, 0)).toEqual(document);
});

test('a sketch from another device comes from the server', async () => {
  const sketch = { jsonPayload: '9.0.canvas.1.json', pageData: { a: 'tap-before.jpg' } };
  await open({ version: '2', sketch });
  await expect.poll(shown).toBe(1);
  // Awaited so that the picture read next comes from a finished rendering.
  await openForm.objects.formCanvas.showCanvas(find(page, '.formCanvas-view-container'));
  const { src } = find<HTMLImageElement>(page, '.formCanvas-img-display img');
  // A picture that isn't on the device is shown straight from its server address, not from a copy.
  expect(src).toBe(`${company.address}file/upload/40023/tap-before.jpg`);

  const { getFormSketchData } = openForm.objects.formCanvas;
  await company.reply('file', 'upload/40023/9.0.canvas.1.json', { body: { shapes: [] } });
  expect(await getFormSketchData(field.id, 0)).toEqual({ jsonPayload: { shapes: [] } });
  // The reply served one request and the fetched document isn't kept on the device, so asking
  // again finds nothing.
  expect(await getFormSketchData(field.id, 0)).toBeUndefined();
});

test('the classic sketch gets the sheet and the layers, and gives back what was drawn', async () => {
  const layers = ['tap', '../none'].map((key) => ({ key, name: key }));
  await open({ data: { layers, legend: {} } });
  const stem = `${field.id}.0.0`;
  await dataFiles.write(inFolder(FOLDER, `${stem}.here.base64.png`), 'data:,');
  // Only the layer "tap" has a reply. The other download fails, which must bring up the message
  // without costing the layer that did arrive.
  await company.reply('file', `upload/40023/${stem}.tap.base64.png`, { body: 'data:,layer' });
  const classic = { open: vi.fn() };
  Object.assign(window, { canvasAdvancedPage: classic });
  find(page, '.formCanvas-advanced').click();
  await expect.poll(() => document.querySelector('dialog')?.textContent).toContain('can’t be');
  // The marker is written after its layer has been downloaded, so finding it shows that "tap" came
  // through.
  expect(await exists(FOLDER, `${stem}.tap.base64.png.synced`)).toBeDefined();
  expect(document.querySelector('.preloader')).toBeNull();
  // The classic page opens only once the message is dismissed, as `openClassic` waits for it.
  find(document, 'dialog button').click();
  await expect.poll(() => classic.open.mock.calls.length).toBe(1);
  // The `autoLegend` of null has become empty text, and "[layer]" stays in the name for the page
  // to fill in with each key.
  expect(classic).toMatchObject({
    loadData: { layers },
    templateName: `${stem}.[layer].base64.png`,
    autoLegend: '',
    defaultWidth: 1024,
    defaultHeight: 768,
    columns: 32,
    rows: 24,
    drawGrid: true,
  });

  const data = { layers: [{ key: 'new', name: 'content' }], legend: {} };
  // Calls back at once, so the answer has already changed when `saveCanvas` returns.
  const canvas: ClassicCanvas = { beginSave: (_name, _folder, done) => done(data) };
  const success = vi.fn();
  const save = vi.spyOn(openForm, 'save').mockImplementation(() => {});
  openForm.objects.formCanvas.saveCanvas(openForm.canvasElement as Element, canvas, 0, success);
  expect(stored()).toEqual({ data });
  // The caller is told once and the form is saved once, right away.
  expect([success, save].map((told) => told.mock.calls.length)).toEqual([1, 1]);
});
