/*
 * Takes the one shared openForm through its life against a sample company: init, load, render and
 * clear, then a form that came with its page, a missing definition off line, a definition that
 * arrives too late, and answers read back from a store folder. Since the tests share openForm and
 * the offline flag, both are put back after each test, and the company is set up anew before each.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { api } from '../api';
import { catalogue } from '../api/network/catalogue';
import { myNS, quillaven, quillavenState } from '../namespace';
import { pages } from '../page-kit';
import { dialogs } from '../platform/dialogs';
import '../shell/collapsible-sections';
import { sampleCompany } from '../testing/company';
import { freshDevice } from '../testing/device';
import { openForm } from './open-form';

freshDevice();
// The form code is imported dynamically further down because static imports run before any
// statement here, and so before the api and the views stand in the namespace.
Object.assign(quillaven, { api, views: {} });
await import('.');

const FORM = 513;
/**
 * Turns the two callbacks of begin into a promise; a folder without readable answers rejects with
 * 'nothing'.
 */
const found = (folder: string, lastFile?: string): Promise<unknown> =>
  new Promise((resolve, reject) => {
    openForm.loadStored.begin(folder, resolve, () => reject(new Error('nothing')), lastFile);
  });

beforeEach(async () => {
  await sampleCompany();
  myNS.session.companyID = 4120;
});

afterEach(() => {
  openForm.clear();
  quillavenState.offlineMode = false;
  vi.restoreAllMocks();
});

it('reads a company’s form once, answers its elements, draws it and lets go of it', async () => {
  openForm.init(FORM);
  const definition = await openForm.loadPromise();
  const { formFlat, formSubheaders, storeData } = openForm;
  for (const [id, { objecttype }] of Object.entries(formFlat)) {
    const parent = formFlat[formSubheaders[id] ?? ''];
    // An answer at 0 is expected for subheaders and for what stands directly in one. Other
    // elements, such as those inside a table, start with none.
    const isAnswered = objecttype === 'formSubheader' || parent?.objecttype === 'formSubheader';
    expect([id, Object.keys(storeData[id] ?? {})]).toEqual([id, isAnswered ? ['0'] : []]);
  }
  const again = vi.fn();
  // A form that is loaded already calls back at once with the same definition, and the answers
  // given here don't replace those in memory.
  openForm.load(again, undefined, { 1: {} });
  expect(again).toHaveBeenCalledWith(definition);
  expect(openForm.storeData).toBe(storeData);

  const page = pages.open('form', '<div class="page"><div id="formContent"></div></div>').element;
  openForm.render(page);
  const containers = [...page.querySelectorAll('.object-container')];
  expect(containers.length).toBeGreaterThan(5);
  const inside = containers.at(-1)?.firstElementChild ?? document.body;
  // Asking twice must give the very same object, not an equal copy.
  expect(openForm.getElement(inside)).toBe(openForm.getElement(inside));
  expect(formFlat[openForm.getElement(inside).id]).toMatchObject({
    objecttype: openForm.getElement(inside).type,
  });
  expect(openForm.getContainer(inside)).toBe(containers.at(-1));

  openForm.clear();
  expect(openForm).toMatchObject({ formID: 0, inForm: false, loaded: false, formFlat: {} });
  // The maps are new after clear, but the answers are still the same object; init is what replaces
  // them.
  expect(openForm.storeData).toBe(storeData);
});

it('takes a form that the server holds as it came with its page', async () => {
  const reply = await catalogue.getSubmittedFormPromise(40021);
  const [question = ''] = Object.keys(reply.storeData).slice(-1);
  // With the answers to the last question gone from the reply, drawing the form has to supply an
  // entry for it, which is checked below by its repeatedCount of 0.
  delete reply.storeData[question];
  Object.assign(window, { formPage: { submittedModeData: reply } });
  openForm.init(FORM);
  // This has to follow init, which sets submittedMode back to false.
  openForm.submittedMode = true;
  const page = pages.open('form', '<div class="page"><div id="formContent"></div></div>').element;
  openForm.render(page);
  const title = openForm.formAssoc.jobTitle ?? '';
  expect(page.querySelector<HTMLInputElement>(`#formText_${title}_0`)?.value).toBe(
    'New bathroom tap',
  );
  expect(openForm.storeData[question]?.[0]).toMatchObject({ repeatedCount: 0 });

  Object.assign(window, { formPage: { submittedModeData: null } });
  openForm.loaded = false;
  expect(() => openForm.render(page)).not.toThrow();
});

it('fails off line when the device has no definition, and tells the worker', async () => {
  quillavenState.offlineMode = true;
  const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
  openForm.init(999);
  await expect(openForm.loadPromise()).rejects.toBeDefined();
  openForm.render(document.body);
  // Render returns before the load has failed, so the alert is waited for.
  await expect.poll(() => alert).toHaveBeenCalled();
});

it('keeps a definition that comes late out of the form that has been opened since', async () => {
  openForm.init(FORM);
  // The promise is kept without awaiting it, so the load is still under way when the next init
  // ends the work on this form.
  const late = openForm.loadPromise();
  openForm.init(512);
  await expect(late).rejects.toThrow('Another form');
  expect(openForm).toMatchObject({ formID: 512, loaded: false, formFlat: {} });
});

it('opens the newest answers of a store folder that can be read', async () => {
  const folder = '1700000000000';
  const write = (name: string, text: string): Promise<void> =>
    api.file.writeFile(folder, name, text);
  await expect(found(folder)).rejects.toThrow('nothing');
  await write('data.json', '{"from":"save"}');
  expect(await found(folder)).toEqual({ from: 'save' });
  await write('data.5.json', '{"from":"backup"}');
  // A file that is named goes before data.json.
  expect(await found(folder, 'data.5.json')).toEqual({ from: 'backup' });
  await write('dump.json', '{"from":"dump"}');
  await write('dump2.json', '');
  // A dump goes before data.json too, and the empty dump2.json is passed over.
  expect(await found(folder)).toEqual({ from: 'dump' });
  await write('dump2.json', '{"from":"dump2"}');
  // Cut off in the middle, dump.json can't be parsed any more, so the other dump is taken.
  await write('dump.json', '{"from":');
  expect(await found(folder)).toEqual({ from: 'dump2' });

  const dump = await new Promise((yes, no) => openForm.loadStored.checkDump(folder, yes, no));
  expect(dump).toEqual({ from: 'dump2' });
});
