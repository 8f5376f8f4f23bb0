/*
 * Walks through the asset pages as people do, by taps on the page on screen, against a sample
 * company that stands in for the server. The tests check where the back buttons lead, how many
 * requests are sent, and that lists are fetched again after a save. The steps in `editAsset` wait
 * for their page before the next tap, because `tap` acts on whichever page is active.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { myNS } from '../../namespace';
import { activePage, pages } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { beginSession } from '../../records/session';
import { sampleCompany, type TestCompany } from '../../testing/company';
import { freshDevice } from '../../testing/device';
import { assetDetailEditPage } from './editor/assetDetailEditPage';
import { assetDetailListPage } from './list/assetDetailListPage';
import { assetSchemaListPage } from './types/assetSchemaListPage';
import { assetDetailViewPage } from './view/assetDetailViewPage';

// Alerts resolve at once, so no test waits for somebody to close one.
vi.spyOn(dialogs, 'alert').mockResolvedValue();
let company: TestCompany;

beforeAll(() => {
  freshDevice();
  Object.assign(myNS.session, { companyID: 4120, userID: 31 });
  Object.assign(myNS.settings, { username: 'sam', password: 'spanner' });
  const register = { assetSchemaListPage, assetDetailListPage, assetDetailViewPage };
  Object.assign(window, register, { assetDetailEditPage });
});
beforeEach(async () => {
  company = await sampleCompany();
});
// Leaves a blank page, so that the next test doesn't begin on an asset page.
afterEach(() => pages.open('dashboard', '<div class="page"></div>'));

/**
 * Without a page or a match this does nothing. A wrong selector shows up in the expectation that
 * follows.
 */
const tap = (selector: string): void =>
  activePage()?.element.querySelector<HTMLElement>(selector)?.click();
const shown = (): string | undefined => activePage()?.name;
const title = (): string | null | undefined =>
  activePage()?.element.querySelector('.title')?.textContent;

/**
 * Goes from the types to the list of type 21, on to its first asset and into the editor, which
 * leaves three pages to go back through.
 */
async function editAsset(): Promise<void> {
  await assetSchemaListPage.open();
  tap('.asset-type[data-id="21"]');
  await expect.poll(() => activePage()?.element.querySelector('.asset-row')).toBeTruthy();
  tap('.asset-row');
  await expect.poll(shown).toBe('asset-detail-view');
  tap('.asset-edit');
  await expect.poll(shown).toBe('asset-detail-edit');
}

test('people go back to the menu page by page, whether or not the server answers', async () => {
  await editAsset();
  // The server falls silent after the pages have loaded, so just the way back has to do without
  // it.
  for (const command of ['fetchSchemas', 'fetchAsset', 'fetchByPage']) {
    await company.reply('assets', command, { silence: true });
  }
  const names: unknown[] = [];
  for (const arrow of ['.asset-edit-back', '#assetDetailViewBackButton', '.asset-list-back']) {
    tap(arrow);
    // Waits up to 5000 ms for a page that isn't among those already passed.
    await vi.waitFor(() => expect(names).not.toContain(shown()), 5000);
    names.push(shown());
    expect(document.querySelector('.preloader')).toBeNull();
  }
  expect(names).toEqual(['asset-detail-view', 'asset-detail-list', 'asset-schema-list']);
  expect(activePage()?.element.querySelectorAll('.asset-type').length).toBeGreaterThan(1);
});

test('who makes no further asset after "Save & New" gets out, and none is saved', async () => {
  await editAsset();
  tap('.asset-save-new');
  await expect.poll(title).toBe('Add New Asset');
  tap('.foot .asset-edit-back');
  await expect.poll(shown).toBe('asset-detail-list');
  expect(title()).toBe('Hot water units');
  // The one request is that of "Save & New". Leaving the blank form adds none.
  expect(await company.requests('assets', 'saveAsset')).toHaveLength(1);
});

test('who goes back before an asset is saved sees it change, in its view and in the list', async () => {
  // Holds back the answer to a save and goes back meanwhile. The page reached asks once on
  // arrival, with the old values, and must ask once more when the save is answered: from `asked`
  // to `asked + 1`, then to `asked + 2`.
  const isFresh = async (command: string, go: string, next: string): Promise<void> => {
    await company.reply('assets', 'saveAsset', { held: true });
    const count = async (post: string): Promise<number> =>
      (await company.requests('assets', post)).length;
    // Requests add up over the test, so the counts start from what has been sent already.
    const [saved, asked] = [await count('saveAsset'), await count(command)];
    tap('.asset-save');
    await expect.poll(() => count('saveAsset')).toBe(saved + 1);
    tap(go);
    await expect.poll(shown).toBe(next);
    await expect.poll(() => count(command)).toBe(asked + 1);
    await company.release();
    await expect.poll(() => count(command)).toBe(asked + 2);
  };
  await editAsset();
  await isFresh('fetchAsset', '.asset-edit-back', 'asset-detail-view');
  tap('#assetDetailViewBackButton');
  await expect.poll(shown).toBe('asset-detail-list');
  tap('.fab.asset-new');
  await expect.poll(shown).toBe('asset-detail-edit');
  await isFresh('fetchByPage', '.asset-edit-back', 'asset-detail-list');
});

test('the next company has types and columns of its own', async () => {
  await assetSchemaListPage.getColumns(21);
  // The company changes in two ways: by a new session and by another `companyID`. The columns have
  // another title in each round, so any kept from before would fail the comparison.
  for (const another of [beginSession, () => Object.assign(myNS.session, { companyID: 5 })]) {
    another();
    const cols = { 21: { 1: { title: another.name } } };
    await company.reply('assets', 'fetchSchemas', { body: { schemas: {}, cols } });
    expect(await assetSchemaListPage.getColumns(21)).toEqual(cols[21]);
  }
});
