/*
 * Checks the client lookups of crm against a real set of client tables for company 42. The tables
 * are stored once, with one client and two contacts, and all tests read that same database. The
 * last test drops a table, so whatever needs the contacts has to run before it.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { myNS } from '../namespace';
import { storeClientTables } from '../testing/client-tables';
import { freshDevice } from '../testing/device';
import { crm } from './crm';
import { close } from './db/connection';
import { table } from './db/table-structure';

const detail = (type: string, value: string): object => ({ id: 1, type, value });

beforeAll(async () => {
  freshDevice();
  // Table names carry this number, as in 42_crm_client_contact, so it is set before the tables are
  // stored.
  myNS.session.companyID = 42;
  await storeClientTables({
    client: [{ id: 1, companyName: 'Acme', primaryContact: 11 }],
    contact: [
      {
        id: 11,
        clientID: 1,
        name: 'Zoe',
        cacheData: JSON.stringify([
          detail('Mobile', '0412'),
          detail('Email', 'zoe@example.com'),
          detail('Email', 'zoe@home.example'),
        ]),
      },
      { id: 12, clientID: 1, name: 'Ada' },
    ],
  });
});
afterAll(close);

test('one row for each client, or for each contact when asked so', async () => {
  expect(await crm.loadClientList()).toHaveLength(1);
  // Client 1 joins its primary contact 11 only, which gives one row; with true, contacts 11 and 12
  // give a row each.
  expect(await crm.loadClientList(true)).toHaveLength(2);
  const told = await new Promise<unknown[]>((done) => crm.loadClientList(done, true));
  expect(told).toHaveLength(2);
});

test("finds a contact's first e-mail address, or says that there is none", async () => {
  expect(await crm.getEmailFromContactIDPromise(11)).toBe('zoe@example.com');
  // Ada has no details and 99 has no row: both end in the same rejection without a reason.
  await expect(crm.getEmailFromContactIDPromise(12)).rejects.toBeUndefined();
  await expect(crm.getEmailFromContactIDPromise(99)).rejects.toBeUndefined();
});

test('reads the row of a client that is named', async () => {
  expect(await crm.loadClientSimplePromise('1')).toMatchObject({ companyName: 'Acme' });
  // An id without a row still resolves, to an empty record; only an unset id rejects.
  expect(await crm.loadClientSimplePromise(5)).toEqual({});
  for (const unset of [0, '', null, false, undefined] as const) {
    await expect(crm.loadClientSimplePromise(unset)).rejects.toBeUndefined();
  }
});

test('clients are there once both of their tables are', async () => {
  const yes = vi.fn();
  const no = vi.fn();
  expect(await crm.exists(yes, no)).toBe(true);
  await table.drop.promise('42_crm_client_contact');
  expect(await crm.exists(yes, no)).toBe(false);
  expect(no).toHaveBeenCalledExactlyOnceWith('42_crm_client_contact');
  expect(yes).toHaveBeenCalledOnce();
});
