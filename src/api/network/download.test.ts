import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { dialogs } from '../../platform/dialogs';
import { files } from '../../platform/files';
import { filePath } from '../../platform/files/path';
import { sampleCompany, type TestCompany } from '../../testing/company';
import { freshDevice } from '../../testing/device';
import { dataFiles } from '../file-tree/data-files';
import { download, downloadJSON, downloadMultiple, downloadTemporaryFile } from './download';

let company: TestCompany;
let clock: ReturnType<typeof setInterval>;

beforeEach(async () => {
  freshDevice();
  company = await sampleCompany();
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  // The pauses between attempts pass quickly; the network keeps its own time.
  clock = setInterval(() => vi.advanceTimersByTime(250), 5);
});

afterEach(() => {
  clearInterval(clock);
  vi.useRealTimers();
  vi.restoreAllMocks();
});

const path = filePath('forms', '7.json');
const url = (): string => `${company.address}file/x`;
const attempts = async (): Promise<number> => (await company.requests('file', 'x')).length;
const answer = async (...replies: Parameters<TestCompany['reply']>[2][]): Promise<void> => {
  for (const reply of replies) await company.reply('file', 'x', reply);
};

test('a download is tried again after a broken line and after an empty file', async () => {
  await answer({ lost: true }, { body: '' }, { body: '{"a":1}' });
  expect(await (await download(url(), path)).text()).toBe('{"a":1}');
  expect(await attempts()).toBe(3);
});

test('after five attempts it fails and leaves nothing behind', async () => {
  await answer(...Array(5).fill({ body: '' }), { body: 'too late' });
  await expect(download(url(), path)).rejects.toThrow('File size is 0');
  expect(await attempts()).toBe(5);
  expect(await dataFiles.kind(path)).toBeUndefined();
});

test('a file that is no JSON is fetched again only if the worker wants it, and replaces nothing', async () => {
  const confirm = vi.spyOn(dialogs, 'confirm').mockResolvedValueOnce(1).mockResolvedValueOnce(0);
  await answer({ body: '<html>' }, { body: '{"a":[]}' }, { body: '<html>' }, { body: '<html>' });
  expect(await downloadJSON(url(), path)).toEqual({ a: {} });
  await expect(downloadJSON(url(), path)).rejects.toThrow();
  await expect(downloadJSON(url(), path, { reconfirm: false })).rejects.toThrow();
  expect(confirm).toHaveBeenCalledTimes(2);
  expect(await (await dataFiles.read(path)).text()).toBe('{"a":[]}');
  expect(await files.temporary.list()).toEqual([]);
});

test('a file that is only looked at goes to the cache under its name on the server', async () => {
  await answer({ body: 'report' });
  const file = await downloadTemporaryFile(`${url()}?sid=9`);
  expect([file.name, await file.text()]).toEqual(['x', 'report']);
  expect(await files.cache.list()).toEqual([{ name: 'x', kind: 'file' }]);
});

test('many files go into one folder, and a name that leaves it is refused before any is sent', async () => {
  await company.reply('file', 'a%20b.png', { body: 'A' });
  await company.reply('file', '50%25.png', { body: 'B' });
  const base = `${company.address}file/`;
  const update = vi.fn();
  await downloadMultiple(base, { 1: 'a b.png', 2: '50%.png' }, '17/', { onUpdate: update });
  expect(update).toHaveBeenLastCalledWith(2, 2);
  expect((await dataFiles.list(filePath('17'))).map(({ name }) => name).sort()).toEqual([
    '50%.png',
    'a b.png',
  ]);

  const before = (await company.requests('file')).length;
  await expect(downloadMultiple(base, ['ok.png', '../18/data.json'], '17/')).rejects.toThrow(
    'Not a file name',
  );
  expect(await company.requests('file')).toHaveLength(before);
});
