/*
 * Drives the device's file tree through `file` and reads the results back, partly through `file`
 * itself and partly from the `files` and `dataFiles` layers beneath it. Each test begins on a
 * fresh device, so names such as folder 17 can be used again. Only the form download needs the
 * sample server, and it sets the company's id and the offline flag itself because both count at
 * the moment of loading.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { myNS, quillavenState } from '../../namespace';
import { files } from '../../platform/files';
import { filePath } from '../../platform/files/path';
import { sampleCompany } from '../../testing/company';
import { freshDevice } from '../../testing/device';
import { dataFiles } from '../file-tree/data-files';
import { file } from './file';
import { withSession } from './report';

beforeEach(freshDevice);

const refused = 'Not a file name';

test('a start makes the fixed folders and drops what the last run left lying about', async () => {
  await files.cache.write(filePath('report.pdf'), 'x');
  // What an interrupted write leaves behind. It lies in a store folder, which the start doesn't
  // otherwise touch, so `removeUnfinished` has to find it below the root.
  await dataFiles.write(filePath('r7', 'plan.pdf.crswap'), 'half a plan');
  await file.init();
  for (const folder of [filePath('jobs', 'create'), filePath('forms', 'data'), filePath('user')]) {
    expect(await dataFiles.kind(folder)).toBe('folder');
  }
  expect(await files.cache.list()).toEqual([]);
  expect(await dataFiles.kind(filePath('r7', 'plan.pdf.crswap'))).toBeUndefined();
});

test('every folder on the way to a written file is hidden from the media gallery', async () => {
  await file.writeFile('user/31/', 'signature.base64', 'data:');
  for (const folder of [filePath('user'), filePath('user', '31')]) {
    // Both levels are checked, since a `.nomedia` in the innermost folder alone would leave `user`
    // itself open to the gallery.
    expect((await dataFiles.list(folder)).map(({ name }) => name)).toContain('.nomedia');
  }
  // The subfolder `31` is not in this list, which gives files only.
  expect((await file.getListOfFiles('user')).map(({ fullPath }) => fullPath)).toEqual([
    'user/.nomedia',
  ]);
});

test('nothing recursive runs on an empty path, and names stay in their folder', async () => {
  await file.writeFile('17', 'data.json', '{}');
  // Each of these names the root or a place above it; `17/..` leads back to the root. Recreating a
  // folder empties it, so one slip here would take every form's answers along.
  for (const folder of ['', '/', '..', '17/..']) {
    await expect(file.recreateDirectory(folder)).rejects.toThrow(refused);
  }
  await expect(file.writeFile('18', '../17/data.json', 'x')).rejects.toThrow(refused);
  expect(await (await file.exists('17', 'data.json'))?.text()).toBe('{}');

  await file.recreateDirectory('17/');
  // The folder is there again but wholly empty, without even a `.nomedia`.
  expect(await dataFiles.list(filePath('17'))).toEqual([]);
});

test('callers with callbacks hear the answer once, through the right one', async () => {
  await file.writeFile('17', 'data.json', '{"1":[]}');
  await file.writeFile('17', 'empty.jpg', '');
  const heard: unknown[] = [];
  // A file is noted as `true` and any other answer as it is, so `heard` shows which callback ran,
  // with what, and in which order.
  const yes = (answer: unknown): unknown => heard.push(answer instanceof File || answer);
  const no = (): unknown => heard.push('no');

  void file.getJSON(filePath('17', 'data.json'), yes, no);
  // The stored `[]` comes back as `{}`. Waiting before the next call keeps the order of `heard`
  // certain.
  await vi.waitFor(() => expect(heard).toEqual([{ 1: {} }]));
  void file.load.saved('17/', 'dump.json', yes, no);
  await vi.waitFor(() => expect(heard.at(1)).toBe('no'));
  await file.exists('17/', 'data.json', yes, no);
  // A file of no bytes counts as missing, just like one whose folder doesn't exist.
  await file.exists('17/', 'empty.jpg', yes, no);
  await file.exists('18/', 'data.json', yes, no);
  // Awaiting `exists` waits for the look at the file, not for the callback that hangs on it, hence
  // the polling.
  await vi.waitFor(() => expect(heard.slice(2)).toEqual([true, 'no', 'no']));
  void file.deleteFile('18/', 'data.json', () => heard.push('done'));
  await vi.waitFor(() => expect(heard.at(-1)).toBe('done'));
});

test('a form is downloaded until it has come, and stays missing off line', async () => {
  const company = await sampleCompany();
  myNS.session.companyID = 4120;
  quillavenState.offlineMode = '1';
  await expect(file.load.form(7)).rejects.toThrow('forms/7.json');
  expect(await company.requests()).toEqual([]);

  quillavenState.offlineMode = false;
  // The first load gets `{}`, which is no definition, so the second load asks the server again and
  // gets the header. The third finds that one on the device, which makes two requests in all.
  for (const body of ['{}', '{"header":[]}']) {
    await company.reply('file', 'form/4120/7/', { body });
  }
  await file.load.form(7);
  expect(await file.load.form(7)).toEqual({ header: {} });
  expect(await file.load.form(7)).toEqual({ header: {} });
  expect(await company.requests('file')).toHaveLength(2);
});

// A picture type from the table beats the name's extension, so `IMG_0002.JPEG` becomes `heic`.
// `audio/mp4` isn't in the table and the name's own `M4A` is used in lower case; with neither, the
// new name stays bare.
test.each([
  ['IMG_0001.JPG', 'image/jpeg', 'photo.jpg'],
  ['IMG_0002.JPEG', 'image/heic', 'photo.heic'],
  ['memo.M4A', 'audio/mp4', 'photo.m4a'],
  ['scan', '', 'photo'],
])('%s of type "%s" enters the store folder as %s', async (name, type, stored) => {
  const copy = await file.copyFileToForm(new File(['x'], name, { type }), 'photo', 17);
  expect(copy.name).toBe(stored);
  expect(await file.exists('17', stored)).toBeDefined();
});

test('a moved file leaves its old place, and a picked one is kept for a while', async () => {
  await file.writeFile('', 'scan', 'x');
  // Without a dot or slash to split at, the whole name `scan` is taken as the extension.
  expect((await file.moveFileToForm(filePath('scan'), 'a', 17)).name).toBe('a.scan');
  expect(await file.exists('', 'scan')).toBeUndefined();
  // Both are picked within the same second under one name. If the first gets 1700000000, the
  // second gets 1700000001; without that step the second copy would overwrite the first and both
  // would read `two`.
  const picked = ['one', 'two'].map((picture) => new File([picture], 'image.jpg'));
  const copies = await Promise.all(picked.map(file.copyFileInputTmp));
  expect(copies[0]?.name).toMatch(/^\d{10}\.image\.jpg$/);
  expect(await Promise.all(copies.map((copy) => copy.text()))).toEqual(['one', 'two']);
});

test('only the company server sees the session', () => {
  myNS.config.server = 'https://app.example/';
  myNS.session.sessionID = 's1';
  // The third address differs from the server's by its scheme alone. The last two begin with the
  // same text but belong to other hosts: a longer name, and whatever follows the `@`.
  expect(
    [
      'https://app.example/report',
      'https://app.example/report?id=1',
      'http://app.example/report',
      'https://app.example.evil.example/report',
      'https://app.example@evil.example/report',
    ].map(withSession),
  ).toEqual([
    'https://app.example/report?sid=s1',
    'https://app.example/report?id=1&sid=s1',
    'http://app.example/report',
    'https://app.example.evil.example/report',
    'https://app.example@evil.example/report',
  ]);
});
