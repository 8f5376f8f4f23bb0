/*
 * Downloads a form from a sample company server and checks what then lies in the `forms` folders
 * and whether the catalogue row says `downloaded`. Every test starts from a renewed device and a
 * row for the one form. Replies set with `company.reply` take the place of the sample's own for
 * the next requests to that address. Together the tests fix which parts a form can do without, and
 * that a bad reply never replaces a good file.
 */
import { afterAll, afterEach, beforeEach, expect, test, vi } from 'vitest';
import { plumbingIcons } from '../../../company-server/sample/forms/icons';
import { myNS, quillaven } from '../../namespace';
import { sampleCompany, type TestCompany } from '../../testing/company';
import { freshDevice } from '../../testing/device';
import { api } from '..';
import { close, promiseExecuteQuery } from '../db/connection';
import { update } from '../db/form/catalogue';
import { deleteFile, exists, getListOfFiles, writeFile } from '../file-tree/data-files';
import { form } from '.';
import { reportTitle } from './report-templates';
import { bringForm } from './resources';

const FORM = 527;
/**
 * Throws on purpose: reporting a failure must neither stop a download that can go on nor hide the
 * real reason. The test with the 404 relies on both.
 */
const syncError = vi.fn((failure: string) => {
  throw new Error(failure);
});
let company: TestCompany;

beforeEach(async () => {
  await close();
  freshDevice();
  company = await sampleCompany();
  Object.assign(myNS.session, { companyID: 4120, userID: 31 });
  // Of `sync` only `error` is given here, hence the cast.
  quillaven.api = { ...api, sync: { error: syncError } as unknown as typeof quillaven.api.sync };
  await update.promise({ id: FORM, deleted: '0' });
});
afterEach(() => vi.useRealTimers());
afterAll(close);

const names = async (folder: string): Promise<string[]> =>
  (await getListOfFiles(folder))
    .map(({ name }) => name)
    .filter((name) => name !== '.nomedia')
    .sort();

/**
 * Needs no condition, as the catalogue holds a single form; without a row the answer is
 * `undefined`.
 */
const isDownloaded = async (): Promise<unknown> =>
  (await promiseExecuteQuery('SELECT "downloaded" FROM "form"'))[0]?.downloaded;

test('a form comes with all that it needs; icons that are there already are not sent again', async () => {
  const [stopcock, heater] = plumbingIcons.map(({ file }) => file) as [string, string];
  // The content doesn't match the digest in the name, so the icon must be deleted and fetched
  // again. These seven bytes against the more than 100 expected below show that it was.
  await writeFile('forms/data', heater, 'damaged');
  await new Promise((success, fail) => {
    // The server names the icons among the ids of the session.
    const icons = { 0: { file: stopcock }, 1: { file: heater }, companyID: 4120, sid: 'x' };
    // Neither 4120 nor `x` has a `file`, so both must be passed over without failing the form.
    form.download(undefined, { id: FORM, icons: icons as never }, success, fail);
  });

  expect(await names('forms')).toEqual([
    `${FORM}.default.json`,
    `${FORM}.event.json`,
    `${FORM}.json`,
  ]);
  expect(await names(`forms/${FORM}`)).toEqual(['Customer copy', 'Office copy']);
  expect((await exists('forms/data', heater))?.size).toBeGreaterThan(100);
  expect(await isDownloaded()).toBe(1);

  const before = (await company.requests('file')).length;
  expect(await form.downloadIcon(FORM, { file: stopcock })).toBe(true);
  // The name would lead out of `forms/data`. It is refused before a request is made, so the count
  // stays at `before`, as it does for the intact icon.
  expect(await form.downloadIcon(FORM, { file: '../527.json' })).toBe(false);
  expect(await company.requests('file')).toHaveLength(before);
});

test('a form can do without its first answers, not without its rules', async () => {
  // `setInterval` stays real, so the clock below can drive the replaced timeouts: every 5 ms it
  // moves them on by 250 ms, and a pause of one second is over after four ticks.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  // The pauses between attempts pass quickly; the network keeps its own time.
  const clock = setInterval(() => vi.advanceTimersByTime(250), 5);
  const refuse = async (part: string): Promise<void> => {
    // Refuses several times in a row, because a repeated attempt would otherwise get the sample's
    // good reply.
    for (let times = 0; times < 5; times++) {
      await company.reply('file', `form/4120/${FORM}/${part}/`, { status: 404, body: 'None.' });
    }
  };

  await refuse('event');
  // The caller hears the server's 404, not the error that `syncError` throws while it is being
  // told.
  await expect(bringForm({ id: FORM })).rejects.toThrow('404');
  expect(syncError).toHaveBeenLastCalledWith('Download Event Error.');
  expect(await isDownloaded()).toBe(0);

  await refuse('default');
  await bringForm({ id: FORM });
  expect(syncError).toHaveBeenLastCalledWith('Download Default Error.');
  expect(await isDownloaded()).toBe(1);
  clearInterval(clock);
});

// The first reply isn't JSON at all; the second is sound JSON that holds an error, so parsing
// alone can't tell it from real content.
test.each([
  ['web page', { html: '<h1>Please log in</h1>' }],
  ['refusal', { body: { error: 'Not allowed.' } }],
])('a %s in place of rules, first answers or reports leaves what is there', async (_, reply) => {
  await bringForm({ id: FORM });
  const files = [`${FORM}.event.json`, `${FORM}.default.json`, `${FORM}/Office copy`];
  const kept = async (): Promise<unknown[]> =>
    Promise.all(
      files.map(async (path) => {
        // Reversed so that the name comes first: `527/Office copy` gives that name and the folder
        // `527`, while `527.event.json` leaves the folder empty and is looked for in `forms/`
        // itself.
        const [name = '', folder = ''] = path.split('/').reverse();
        return (await exists(`forms/${folder}`, name))?.text();
      }),
    );
  const before = await kept();
  // Had a file been missing from the start, the comparison at the end would pass with nothing
  // kept.
  expect(before).not.toContain(undefined);
  for (const part of ['event', 'default', 'reports']) {
    await company.reply('file', `form/4120/${FORM}/${part}/`, reply);
  }
  // Refused rules reject, whereas refused first answers are only reported and refused reports pass
  // quietly.
  await expect(form.downloadFormEvent(FORM)).rejects.toThrow();
  await form.downloadFormDefault(FORM);
  expect(syncError).toHaveBeenLastCalledWith('Download Default Error.');
  await form.downloadReports(FORM);
  expect(await kept()).toEqual(before);
});

test('a refusal in place of a definition leaves the one that is there, and is never kept', async () => {
  await bringForm({ id: FORM });
  const kept = async (): Promise<unknown> => (await exists('forms', `${FORM}.json`))?.text();
  const before = await kept();
  const refuse = (body: unknown = { error: 'Not allowed.' }): Promise<void> =>
    company.reply('file', `form/4120/${FORM}/`, { body });
  // `undefined` brings in the default error body; `[]` is valid JSON but no definition.
  for (const nothing of [undefined, '[]']) {
    await refuse(nothing);
    await expect(bringForm({ id: FORM, reconfirm: false })).rejects.toThrow();
    expect(await kept()).toBe(before);
  }

  await deleteFile('forms', `${FORM}.json`);
  await refuse();
  await expect(api.file.load.form(FORM)).rejects.toThrow();
  // With no file on the device and the refusal not kept, this load has to ask the server again,
  // and now gets the sample's form.
  expect(await api.file.load.form(FORM)).toHaveProperty('header');
});

test('a form whose rules the server always refuses comes each time', async () => {
  for (let times = 0; times < 2; times++) {
    await update.promise({ id: FORM, deleted: '0' });
    // Set anew in each round. The form still ends as downloaded, where the repeated 404s for the
    // same part left it at 0.
    await company.reply('file', `form/4120/${FORM}/event/`, { body: { error: 'No rules.' } });
    await bringForm({ id: FORM });
    expect(await isDownloaded()).toBe(1);
  }
});

test('report templates keep to their folder, whatever their titles', async () => {
  const send = (body: string, status?: number): Promise<void> =>
    company.reply('file', `form/4120/${FORM}/reports/`, { body, status });
  const titles = async (): Promise<string[]> =>
    (await names(`forms/${FORM}`)).map(reportTitle).sort();

  // Written in sorted order, since `titles` sorts what it finds. The empty title is stored as `%`,
  // `..` as `%2E.` and `x%2Fy` as `x%252Fy`; because `%` itself is coded, each name leads back to
  // exactly one title.
  const chosen = [
    '',
    '..',
    '../512.json',
    '.nomedia',
    '50% off',
    'A',
    'a\\b',
    'end. ',
    'x%2Fy: "z"?',
  ];
  // The text ahead of the first marker belongs to no template and is dropped.
  await send(`before${chosen.map((title) => `===REPORT===${title}\nof ${title}\n`).join('')}`);
  await form.downloadReports(FORM);
  expect(await titles()).toEqual(chosen);
  expect(await (await exists(`forms/${FORM}`, 'A'))?.text()).toBe('of A\n');
  // Unescaped, the title `../512.json` would have put its file here.
  expect(await names('forms')).toEqual([]);

  await send('Gone.', 500);
  // A failing server counts as done and leaves the nine templates alone.
  expect(await form.downloadReports(FORM)).toBe(true);
  expect(await titles()).toHaveLength(chosen.length);
  // A good reply replaces the whole set, so the nine are gone afterwards. `B` must lose its `\r`
  // as well, and `C` ends without a line break, which makes its text empty.
  await send('===REPORT===B\r\none\r\n===REPORT===C');
  await form.downloadReports(FORM);
  expect(await titles()).toEqual(['B', 'C']);
  // Plain text without a marker means that there are no templates and clears the folder, unlike
  // the web page and the refusal further up.
  await send('No templates');
  await form.downloadReports(FORM);
  expect(await titles()).toEqual([]);
});
