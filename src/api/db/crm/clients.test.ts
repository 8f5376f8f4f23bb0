/*
 * Runs the client, contact, location and note calls of `crm` against stored tables and compares
 * what comes back. Each test starts from the same rows of company 42, among them a missing
 * contact, broken JSON and details in two shapes, and the expected values rest on these. The last
 * test moves to company 43, whose tables lack columns or don't exist, to see how failures are
 * told.
 */
import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import { myNS } from '../../../namespace';
import { dialogs } from '../../../platform/dialogs';
import { storeClientTables } from '../../../testing/client-tables';
import { freshDevice } from '../../../testing/device';
import { close, promiseExecuteQuery } from '../connection';
import { crm } from '.';

const mobile = { id: 3, type: 'Mobile', datatype: 'Mobile', value: '0412 345 678', extra: '+61' };
const office = { id: 2, type: 'Work Phone', datatype: 'Phone', value: '02 9000 1234', extra: '' };
const email = { id: 10, type: 'Email', datatype: 'Email', value: 'ana@example.com', extra: '' };

beforeEach(async () => {
  await close();
  freshDevice();
  myNS.session.companyID = 42;
  await storeClientTables({
    client: [
      { id: 1, companyName: 'apple', primaryContact: 11, primaryAddressID: 21 },
      { id: 2, companyName: 'Banana', primaryContact: 12, billingTerms: '14 Days' },
      { id: 3, companyName: '', primaryContact: 13, primaryContactName: 'Ana Ng' },
      { id: 4, companyName: 'Its contact is missing', primaryContact: 99 },
    ],
    contact: [
      { id: 11, clientID: 1, name: 'Zoe', cacheData: JSON.stringify([office, mobile]) },
      { id: 12, clientID: 2, name: 'Bo', cacheData: '{broken' },
      { id: 13, clientID: 3, name: 'Ana Ng', cacheData: JSON.stringify({ 10: email, 2: office }) },
      { id: 14, clientID: 1, name: 'Ada', cacheData: '[]' },
    ],
    location: [
      { id: 22, clientID: 1, siteName: 'Shed', address1: '2 Low St', city: 'Ryde' },
      { id: 21, clientID: 1, address1: '1 High St', cacheData: JSON.stringify([email]) },
      { id: 23, clientID: 2, address1: '3 End Rd', address2: null },
    ],
  });
});
afterAll(close);

test('lists each client with its primary contact, in the order of the alphabet', async () => {
  const clients = await crm.client.list.promise();
  // Client 3 has no company name and goes by its contact's, Ana Ng. Client 4 points to contact 99,
  // which has no row, so it drops out. Letter case doesn't count here: apple comes before Banana.
  expect(clients.map(({ id, companyName }) => [id, companyName])).toEqual([
    [3, 'Ana Ng'],
    [1, 'apple'],
    [2, 'Banana'],
  ]);
  // The first list was stored under the keys 10 and 2. JavaScript goes through integer keys in
  // ascending order, so the office number precedes the email. The broken JSON of Banana's contact
  // reads as no details.
  expect(clients.map(({ cacheData }) => cacheData)).toEqual([
    [office, email],
    [office, mobile],
    [],
  ]);
  expect(clients[1]).toMatchObject({ primaryAddressID: 21, billingAddressID: 21 });
});

test('lists each contact with its client, capitals first', async () => {
  const contacts = await crm.client.listContacts.promise();
  // This order goes by character code: an empty name precedes B, and B precedes a. Within one
  // company the people's names decide, so Ada comes before Zoe, who was stored first.
  expect(contacts.map(({ companyName, name }) => [companyName, name])).toEqual([
    ['', 'Ana Ng'],
    ['Banana', 'Bo'],
    ['apple', 'Ada'],
    ['apple', 'Zoe'],
  ]);
  // `id` is the client's here; the person's own is `contactID`.
  expect(contacts[3]).toMatchObject({ id: 1, contactID: 11, cacheData: [office, mobile] });
  const unread = await crm.client.listContacts.promise(false);
  expect(unread[3]).toMatchObject({ name: 'Zoe', cacheData: [] });

  const asClients = await crm.client.listContactsEx.promise();
  expect(asClients.map((row) => [row.companyName, row.primaryContactName])).toEqual([
    ['Ana Ng', 'Ana Ng'],
    ['Banana', 'Bo'],
    ['apple', 'Ada'],
    ['apple', 'Zoe'],
  ]);
  expect(asClients[0]).toMatchObject({
    primaryContact: 13,
    primaryContactPhone: office.value,
    primaryContactEmail: email.value,
  });
  // Ada has no details, so the key itself is absent rather than empty.
  expect(asClients[2]).not.toHaveProperty('primaryContactPhone');
});

test('finds locations by client, with the name that the bill goes to', async () => {
  const all = await crm.client.listLocations.promise();
  expect(all.map(({ id, primaryAddressID }) => [id, primaryAddressID])).toEqual([
    [2, 23],
    [1, 21],
    [1, 22],
  ]);
  // Empty parts keep their separators: the missing second line leaves two spaces before Ryde, and
  // the parts after the city leave three at the end.
  expect(all[2]?.primaryAddress).toBe('2 Low St  Ryde   ');

  expect(Object.keys(await crm.location.fetch.promise('1'))).toEqual(['21', '22']);
  expect(await crm.location.fetch.promise(4)).toEqual({});
  const billed = await crm.location.fetchWithBillingName.promise(2);
  expect(billed).toEqual([
    expect.objectContaining({
      id: 23,
      clientID: 2,
      companyName: 'Banana',
      billingTerms: '14 Days',
    }),
  ]);
  // 0 isn't a set id, so null is bound and `ifnull` compares the client's id with itself, which
  // holds for all three locations.
  expect(await crm.location.fetchWithBillingName.promise(0)).toHaveLength(3);
  expect(await crm.location.load.promise(21)).toMatchObject({ cachedata: JSON.stringify([email]) });
  expect(await crm.location.load.promise(5)).toBeNull();
});

test('loads a client with everything that belongs to it', async () => {
  const client = await crm.client.load.promise('1');
  expect(client.details).toMatchObject({ companyName: 'apple', billingAddressID: 21 });
  expect(client.contacts.map(({ name }) => name)).toEqual(['Zoe', 'Ada']);
  expect(client.locations.map(({ cacheData }) => cacheData)).toEqual([[email], []]);

  // An unknown client gives an empty record, while an unknown contact gives false.
  const nobody = { details: {}, contacts: [], locations: [], notes: [] };
  expect(await crm.client.load.promise(5)).toEqual(nobody);
  expect(await crm.client.contact.load.promise(5)).toBe(false);
});

test('keeps what the server answers to a new client', async () => {
  myNS.settings.lastCompanyID = 7;
  await crm.client.edit.promise(5, {
    companyname: 'Cedar',
    companyID: 9,
    latestNote: 'Ring twice',
  });
  await crm.contact.edit.promise(15, 5, { name: 'Cy', cacheData: { 3: mobile } });
  // The `clientID` in the data overrides the argument 5, so the location is found under client 2
  // below; its type 1 is the default.
  await crm.location.edit.promise(5, 25, { siteName: 'Mill', clientID: '2' });
  await crm.note.edit.promise(31, 5, 'Ring twice', 1700, 'Sam');

  const { details, contacts } = await crm.client.load.promise(5);
  expect(details).toMatchObject({
    companyName: 'Cedar',
    primaryContact: 0,
    latestNote: 'Ring twice',
  });
  expect(contacts).toMatchObject([{ id: 15, name: 'Cy', cacheData: [mobile] }]);
  expect(await crm.location.fetch.promise(2)).toMatchObject({ 25: { siteName: 'Mill', type: 1 } });
});

test('changes single columns, and only those it knows', async () => {
  await crm.client.update.promise(2, { latestnote: 'Paid', id: 8, billingTerms: 'Never' });
  expect(await crm.client.load.simple(2)).toMatchObject({
    latestNote: 'Paid',
    billingTerms: '14 Days',
  });

  // `clientID` isn't among the columns that may change, so the contact stays with client 2.
  // Neither is `title`, so the next update leaves the row as it is.
  await crm.contact.edit.update(12, { firstName: 'Bob', cacheData: [mobile], clientID: 1 });
  await crm.contact.edit.update(12, { title: 'Dr' });
  expect((await crm.client.load.promise(2)).contacts).toEqual([
    { id: 12, name: 'Bo', firstName: 'Bob', lastName: '', title: '', cacheData: [mobile] },
  ]);
});

test('tells of a write that failed, and never as done', async () => {
  const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
  myNS.session.companyID = 43;
  // With `id` as their only column, these tables can't take the rows that the two edits write.
  for (const table of ['43_crm_client', '43_crm_client_note']) {
    await promiseExecuteQuery(`CREATE TABLE "${table}" ("id" INTEGER)`);
  }
  const done = vi.fn();
  crm.client.edit.query(1, { companyName: 'Lost' }, done);
  crm.note.edit.query(1, 1, 'Lost', 0, '', done);
  await vi.waitFor(() => expect(alert).toHaveBeenCalledTimes(2));
  expect(alert).toHaveBeenCalledWith(expect.stringContaining('43_crm_client'));

  crm.location.fetchWithBillingName.query(0, done);
  await expect(crm.location.fetchWithBillingName.promise(0)).rejects.toThrow('no such table');
  // The failed read adds no alert, since its errors go to `console.error`, and its callback isn't
  // called either.
  expect(alert).toHaveBeenCalledTimes(2);
  expect(done).not.toHaveBeenCalled();
});
