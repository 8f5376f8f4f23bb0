import { afterAll, beforeAll, expect, test } from 'vitest';
import { myNS } from '../namespace';
import { filePath } from '../platform/files/path';
import { freshDevice } from '../testing/device';
import { close } from './db/connection';
import { saved } from './db/form/saved';
import { FileStorage } from './file-storage';
import { dataFiles } from './file-tree/data-files';

beforeAll(() => {
  freshDevice();
  myNS.session.userID = 31;
});
afterAll(close);

const path = filePath('saved', '31.json');
const begin = async (title: string, timestamp: string): Promise<number> =>
  (await saved.new.promise(undefined, 7, 2, 0, title, '', timestamp)).insertID;

async function mirrored(): Promise<string[]> {
  await FileStorage.updateFormSavedList();
  const rows: Record<string, { title: string }> = JSON.parse(
    await (await dataFiles.read(path)).text(),
  );
  return Object.entries(rows).map(([key, { title }]) => `${key} ${title}`);
}

test('the mirror file keeps every form as it first saw it and takes in the new ones', async () => {
  const gone = await begin('Submitted', '3000');
  await begin('Café', '1000');
  expect(await mirrored()).toEqual(['_1 Submitted', '_2 Café']);
  expect(await (await dataFiles.read(path)).text()).toMatch(/^{"_1":{"id":1,"formID":7,[^é]*$/);

  await saved.update.promise(2, { title: 'Changed' });
  await begin('New', '4000');
  await saved.delete.promise(gone);
  expect(await mirrored()).toEqual(['_3 New', '_2 Café', '_1 Submitted']);
});

test('a file that cannot be read gives way to what the device holds', async () => {
  await dataFiles.write(path, '{"_1": {"id"');
  expect(await mirrored()).toEqual(['_3 New', '_2 Changed']);
});
