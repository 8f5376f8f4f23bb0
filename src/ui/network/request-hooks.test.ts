/*
 * Tests client lists, the hooks for clients, contacts and documents, and the portal's settings,
 * mostly against a sample company server. Replies are set up by type and command before the code
 * asks for them. Hooks get their data after the first render, so their results are polled. The
 * category caches in the resource module outlive a single test, which makes the order of steps
 * there matter.
 */
import dayjs from 'dayjs';
import { beforeEach, expect, test, vi } from 'vitest';
import { sampleCompany, type TestCompany } from '../../testing/company';
import { showHook } from '../../testing/show-screen';
import { hostPage } from '../host-page';
import { list, listActions, useClient } from './client';
import { clientPortal } from './clientPortal';
import { useContacts } from './contact';
import { useFetchResource, useResourceCategory, useResourceSubcategory } from './resource';

let company: TestCompany;

beforeEach(async () => {
  company = await sampleCompany();
  hostPage.myNS = { config: { server: company.address } };
  hostPage.quillavenState = {};
});

test('a list of clients has a column for each detail of the company’s own', async () => {
  // Details come as rows under number keys, packed into JSON text. "Since" and "Gate code" have a
  // datatype and are expected as columns; "Mobile" has none and isn't.
  const cachedata = {
    0: { type: 'Mobile', value: '400' },
    1: { type: 'Since', datatype: 'Date', value: '0' },
    2: { type: 'Gate code', datatype: 'Number', value: '12' },
  };
  const row = { id: 7, contactID: 8, primaryContact: 9, dateCreated: '60', secret: 'x' };
  // The second client has no details at all, which must not upset the list.
  const rows = [
    { ...row, cachedata: JSON.stringify(cachedata) },
    { id: 8, cachedata: '[]' },
  ];
  await company.reply('dbtable', 'crm_client', { body: { data: rows, recordsFiltered: '12' } });
  const clients = await list({ params: { extra: { order: [] }, search: { value: 'ro' } } });
  expect(clients).toMatchObject({ rowCount: 12, contactVariables: [] });
  const [first] = clients.rows;
  // The identifier joins the client's, the contact's and the primary contact's IDs: 7, 8 and 9.
  expect(first).toMatchObject({ 'Gate code': '12', contactIdentifier: '7_8_9' });
  expect(first).not.toHaveProperty('Mobile');
  expect(first).not.toHaveProperty('secret');
  // Dates arrive as seconds in a text and are compared in milliseconds, so "60" is 60,000. A "0"
  // must stay a date and not count as missing.
  expect([first?.dateCreated, first?.Since].map(Number)).toEqual([60_000, 0]);
  const [request] = await company.requests('dbtable', 'crm_client');
  // The list was asked for without a page, so these are its defaults: 20 rows from the first. The
  // closing `&` makes sure that the search value ends after "ro".
  expect(decodeURIComponent(request?.body ?? '')).toContain(
    '&data[start]=0&data[length]=20&extra[order]=[]&search[value]=ro&',
  );
});

test('an action on clients tells how many there were', async () => {
  const told: (string | undefined)[] = [];
  // The message is read from `this`, which an arrow function wouldn't receive from its caller.
  function onSuccess(this: { successMessage?: string }): void {
    told.push(this.successMessage);
  }
  // Three IDs call for the plural and one for the singular.
  for (const ids of [[4, 2, 9], [4]]) {
    await company.reply('dbtable', 'crm_client_action', { body: {} });
    await listActions.pushToAccounting(ids, { onSuccess });
  }
  expect(told).toEqual([
    'Began push of 3 Contacts from accounting software',
    'Began push of 1 Contact from accounting software',
  ]);
});

test('a client and its contacts are read once and searched on the device', async () => {
  const path = 'rest/v2/crm/client/7?includeDeletedContacts=1';
  await company.reply('api', path, { body: { payload: { id: 7 } } });
  const client = await showHook(() => useClient(7));
  await expect.poll(() => client.current).toMatchObject({ isReady: true, data: { id: 7 } });
  // A second call must give the client again without another request, as the count below shows.
  expect(await client.current.fetch()).toEqual({ id: 7 });
  expect(await company.requests('api')).toHaveLength(1);

  // The number is in two parts, "+61" and "400", and must be found across their border.
  const people = [
    { firstName: 'Ann', custom: [{ extra: '+61', value: '400' }] },
    { lastName: 'B' },
  ];
  await company.reply('universal', 'crm_contact_list', { body: { payload: people } });
  const contacts = await showHook(() => useContacts(7));
  await expect.poll(() => contacts.current.data).toHaveLength(2);
  // `filter` only lowers the case, so the index itself has to contain "ann  +614", with both
  // spaces.
  contacts.current.filter({ search: 'ANN  +614' });
  await expect.poll(() => contacts.current.data).toMatchObject([{ firstName: 'Ann' }]);
  // Without a search text the whole list returns, though the last filter had left one contact.
  contacts.current.filter({});
  await expect.poll(() => contacts.current.data).toHaveLength(2);
});

test('categories of documents stay once they have come, and a failure doesn’t', async () => {
  // This has to come before the first successful load, after which the hooks would answer from
  // their caches.
  hostPage.quillavenState = { offlineMode: true };
  const offLine = await showHook(() => [useResourceCategory(), useResourceSubcategory(2)] as const);
  await expect.poll(() => offLine.current.map(({ isReady }) => isReady)).toEqual([true, true]);
  // Both hooks are ready, but a failure reads differently: false for categories, an empty list for
  // subcategories.
  expect(offLine.current.map(({ data }) => data)).toEqual([false, []]);

  hostPage.quillavenState = {};
  // The rows come under keys instead of in a list. "Maps" has no category, so it is missing from
  // category 2, and the text "2" must match the number 2.
  const titles = { 4: { id: '4', title: 'Plans', categoryID: '2' }, 5: { id: '5', title: 'Maps' } };
  await company.reply('category', 'fetch', { body: { payload: titles } });
  await company.reply('subcategory', 'fetchAll', { body: { payload: titles } });
  // The second round mounts the hooks anew; two requests in total show that it was served from the
  // caches.
  for (let i = 0; i < 2; i++) {
    const loaded = await showHook(() => [useResourceCategory(), useResourceSubcategory(2)]);
    await expect
      .poll(() => loaded.current.map(({ data }) => data))
      .toMatchObject([[{ value: 'Plans' }, { value: 'Maps' }], [{ id: '4', value: 'Plans' }]]);
  }
  expect(await company.requests()).toHaveLength(2);
});

test('a document comes with its dates', async () => {
  const stored = { id: 3, expiry: '0000-00-00', date: '2027-03-05' };
  // The type is empty because the command for a document is sent without one.
  await company.reply('', 'load', { body: { payload: stored } });
  const document = await showHook(() => useFetchResource(3));
  await expect.poll(() => document.current.isReady).toBe(true);
  expect(document.current.data?.expiry).toBeUndefined();
  expect(dayjs(String(document.current.data?.date)).format('YYYY-MM-DD')).toBe('2027-03-05');
});

test('the portal of a company is set up on its own pages, if there are any', async () => {
  // These settings are asked for at a path without a host, so `fetch` itself is replaced and the
  // sample server isn't involved.
  const sent = vi.spyOn(window, 'fetch');
  sent.mockResolvedValueOnce(Response.json({ data: { colour: 'red' } }));
  expect(await clientPortal.getCompanySettings()).toEqual({ colour: 'red' });
  expect(sent.mock.lastCall?.[0]).toBe('/setting/clientportal/');
  sent.mockResolvedValueOnce(new Response('<h1>No such page</h1>', { status: 404 }));
  // Keeps the error expected here out of the test's output.
  vi.spyOn(console, 'error').mockImplementationOnce(() => {});
  expect(await clientPortal.getCompanySettings()).toBeUndefined();
  sent.mockRestore();
});
