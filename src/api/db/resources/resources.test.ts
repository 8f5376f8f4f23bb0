/*
 * Fills a fresh device as company 5 and checks which documents are listed, under which category
 * titles, and whether each is found as a local file or a server address. The tests share one
 * database and run in order: the documents loaded at the start serve the listing, category and
 * lookup tests, and the last test drops their table. Promises and callbacks are both exercised,
 * since the stores offer both.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { myNS } from '../../../namespace';
import { freshDevice } from '../../../testing/device';
import { writeFile } from '../../file-tree/data-files';
import { close, promiseExecuteQuery } from '../connection';
import { resourcesCategory } from './categories';
import type { DocumentFilter } from './list';
import { resources } from './resources';

// The callback may read `documents`, declared further down, because it runs only after the whole
// module has been evaluated.
beforeAll(async () => {
  freshDevice();
  myNS.session.companyID = 5;
  await Promise.all(documents.map((document) => resources.update.promise(document)));
});
afterAll(close);

/**
 * None of these says `deleted`, which this store takes as kept. A missing `companyID` becomes 5
 * from the session; document 6 names company 9, so no list below contains it although it shares
 * its name with document 2.
 */
const documents = [
  { id: 1, name: 'price list', file: 'lists/prices.PDF', categoryID: 71, subCategoryID: 711 },
  { id: 2, name: 'Logo', file: 'logo.png', url: 'https://files.example/logo.png' },
  { id: 3, name: 'Wiring', file: 'wiring.jpg', jobID: 7, categoryID: 99 },
  { id: 4, name: 'Site plan', file: 'plan.pdf', jobID: 5 },
  { id: 5, name: 'Lease', file: 'lease.pdf', crmID: 702 },
  { id: 6, name: 'Logo', file: 'logo.png', companyID: 9 },
];

const idsOf = async (types: string[] | null, filter?: DocumentFilter): Promise<number[]> =>
  Object.values((await resources.list.promise(types, filter)).documents).map(({ id }) => id);

// A job's documents join the general ones unless `onlyJob` is set, and a `parentID` of 5 adds
// document 4 of job 5, while '0' adds nothing. Ids may be numbers or text. Type 'pdf' also finds
// "prices.PDF", and the last type must be compared as plain text, or its quote and percent sign
// would let documents through.
test.each<[DocumentFilter, string[] | null, number[]]>([
  [{}, null, [2, 1]],
  [{ jobID: 7 }, null, [2, 1, 3]],
  [{ jobID: '7', onlyJob: true, parentID: '0' }, null, [3]],
  [{ jobID: 7, onlyJob: true, parentID: 5 }, null, [4, 3]],
  [{ crmID: 702 }, null, [5]],
  [{ jobID: 7 }, ['png', 'jpg'], [2, 3]],
  [{}, ['pdf'], [1]],
  [{}, ["%' OR 1=1 --"], []],
])('%j of the types %j are the documents %j', async (filter, types, ids) => {
  expect(await idsOf(types, filter)).toEqual(ids);
});

test('documents carry the titles of their categories', async () => {
  const companyID = 5;
  const category = { id: 71, companyID, title: 'safety', deleted: '0' };
  // Categories come keyed by id, subcategories as a list; `deleted` as '0' or 0 both mean kept.
  await resourcesCategory.update.promise({
    resource: { 71: category, 72: { ...category, id: 72, title: 'Manuals' } },
    resourceCat: [{ id: 711, companyID, categoryID: 71, title: 'Ladders', deleted: 0 }],
  });
  const listed = await new Promise<object[]>((resolve) => {
    resources.list.query(null, { jobID: 7 }, (...lists) => resolve(lists));
  });
  expect(listed[0]).toEqual({
    _72: { id: 72, title: 'Manuals' },
    _71: { id: 71, title: 'safety' },
    '_-1': { id: -1, title: 'Unassigned' },
  });
  // `toEqual` ignores the order of keys, so it is checked separately. Bare numeric keys would put
  // 71 before 72.
  expect(Object.keys(listed[0] ?? {})).toEqual(['_72', '_71', '_-1']);
  // The entry for no subcategory has the key `_0` but the id -1.
  expect(listed[1]).toMatchObject({ _711: { categoryID: 71 }, _0: { id: -1, title: '' } });
  // Document 2 has no category and falls under -1, "Unassigned". Document 3 names category 99,
  // which has no record, so it keeps that id with an empty title.
  expect(listed[2]).toMatchObject({
    _1: { categoryID: '71', categoryTitle: 'safety', subcategoryTitle: 'Ladders' },
    _2: { categoryID: -1, categoryTitle: 'Unassigned', subcategoryTitle: '' },
    _3: { categoryID: '99', categoryTitle: '' },
  });

  // A category record without `deleted` counts as removed, unlike a document. Category 72 isn't
  // mentioned and stays.
  const removed = { resource: [{ id: 71, companyID }], resourceCat: [] };
  await resourcesCategory.update.promise(removed);
  expect(Object.keys(await resources.promiseFetchCategories())).toEqual(['_72', '_-1']);
});

test('a document is found on the device, else on the server', async () => {
  const { url } = documents[1] as { url: string };
  // Resolves to the file's name on success, else to the array of arguments given to `fail`. That
  // tells an unknown document, `[undefined]`, from a failed query, which would give `[]`.
  const find = (name: string, company?: number): Promise<unknown> =>
    new Promise((resolve) => {
      const found = (file: File): void => resolve(file.name);
      resources.fetchByName.query(name, found, (...address) => resolve(address), company);
    });
  expect(await find('Logo')).toEqual([url]);
  // The mark alone isn't enough: until the file lies in the folder, the answer remains the
  // address.
  await resources.setDownloaded.promise(2, true);
  expect(await find('Logo')).toEqual([url]);
  await writeFile('r5', 'logo.png', 'a picture');
  expect(await find('Logo')).toBe('logo.png');
  // Company 9's document of the same name was stored without a `url`, so its address is empty
  // rather than undefined.
  expect(await find('Logo', 9)).toEqual(['']);
  expect(await find('nothing')).toEqual([undefined]);

  await resources.setDownloaded.promise(1, true);
  // The document's `file` is "lists/prices.PDF", but the file is looked up without the folder
  // part.
  await writeFile('r5', 'prices.PDF', 'a list');
  const file = await new Promise<File>((found, fail) => resources.fetch.query(1, found, fail));
  expect(file.name).toBe('prices.PDF');

  // The picture is still on the device; with `downloaded` at 0 the lookup returns the address
  // before looking for a file.
  await resources.clearDownloaded.promise();
  expect(await find('Logo')).toEqual([url]);
});

test('a document sent anew waits for its download, one that has changed since too', async () => {
  const before = { id: 8, name: 'Manual', file: 'manual.pdf', dateModified: 1700 };
  await resources.update.promise(before);
  const read = await resources.fetchDataByName.promise('Manual');
  await resources.update.promise({ ...before, dateModified: 1800, deleted: '0' });
  // `read` still carries 1700 while the row now has 1800, so the update matches no row and
  // `downloaded` stays 0. With 1800 the next call matches.
  await resources.fileArrived.promise(read);
  expect(await resources.fetchData.promise(8)).toMatchObject({ downloaded: 0, subCategoryID: '0' });
  await resources.fileArrived.promise({ ...read, dateModified: 1800 });
  expect(await resources.fetchData.promise(8)).toMatchObject({ downloaded: 1, name: 'Manual' });

  await resources.update.promise({ id: 8, deleted: '1' });
  // By id a missing document gives an empty record; by name the promise rejects without a reason.
  expect(await resources.fetchData.promise(8)).toEqual({});
  await expect(resources.fetchDataByName.promise('Manual')).rejects.toBeUndefined();
});

test('whoever asks for a document hears of it when the query fails', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  // Has to stay in the last test, as the others need this table.
  await promiseExecuteQuery('DROP TABLE "resources"');
  const failed = vi.fn();
  const found = vi.fn();
  resources.fetch.query(1, found, failed);
  resources.fetchByName.query('Logo', found, failed);
  resources.list.query(null, {}, found, failed);
  // The callbacks come later than the calls, so the test waits for one failure from each of the
  // three queries.
  await vi.waitFor(() => expect(failed).toHaveBeenCalledTimes(3));
  expect(found).not.toHaveBeenCalled();
});
