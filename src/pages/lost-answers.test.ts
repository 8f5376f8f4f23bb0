import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { close } from '../api/db/connection';
import { addedSince } from '../api/db/crm/added';
import type { Source } from '../api/db/crm/sources';
import { accountsLists } from '../api/network/catalogue/accounts';
import { assets } from '../api/network/catalogue/assets';
import { leads } from '../api/network/catalogue/leads';
import { notes } from '../api/network/catalogue/notes';
import { sync } from '../api/network/catalogue/sync';
import { OUTCOME_UNKNOWN } from '../api/network/gateway';
import { bringTables } from '../api/sync/bring-tables';
import { timestamp } from '../api/timestamp';
import { readAmount } from '../core/numbers';
import { myNS } from '../namespace';
import { openPopups, pages } from '../page-kit';
import { dialogs } from '../platform/dialogs';
import { takePayment } from '../shell/payment/take-payment';
import { pickZone } from '../shell/record-pickers/zone';
import { LOOKS_FIRST } from '../shell/send-once';
import { allHeard } from '../testing/all-heard';
import { sampleCompany, type TestCompany } from '../testing/company';
import { deviceWithForms } from '../testing/saved-forms';
import { assetDetailEditPage } from './assets/editor/assetDetailEditPage';
import { clientEditContactPage } from './client/contact/clientEditContactPage';
import { clientEditLocationPage } from './client/location/clientEditLocationPage';
import { clientnewPage } from './client/new/clientnewPage';
import { leadnewPage } from './leads/editor/leadnewPage';
import { notelistPage } from './notes/notelistPage';

const CLIENT = 701;
const PLACE = 901;
const INVOICE = 31;
const NAME = 'Only Once';

let company: TestCompany;
const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
const confirm = vi.spyOn(dialogs, 'confirm');

beforeAll(() => {
  const open = (): void => {};
  const neighbours = 'clientviewPage clientlistPage leadlistPage assetDetailViewPage dashboardPage';
  for (const name of neighbours.split(' ')) Object.assign(window, { [name]: { open } });
});
beforeEach(async () => {
  for (const popup of openPopups()) popup.close();
  pages.open('home', '<div class="page"></div>');
  // The next company gives its records the same ids.
  await close();
  await deviceWithForms({});
  await timestamp.init();
  company = await sampleCompany();
  Object.assign(myNS.session, { flags: 1 });
  vi.clearAllMocks();
  confirm.mockResolvedValue(1);
});
afterAll(close);

const field = (name: string): HTMLInputElement =>
  [...document.querySelectorAll<HTMLInputElement>(`[name="${name}"]`)].at(-1) as HTMLInputElement;
const write = (name: string, text = NAME): void => {
  field(name).value = text;
};
const tap = (selector: string): void =>
  [...document.querySelectorAll<HTMLElement>(selector)].at(-1)?.click();

const inTable = (source: Source) => async (): Promise<unknown[]> => {
  await bringTables();
  return (await addedSince(source, 0)).filter(({ name }) => name === NAME);
};

interface Case {
  command: [type: string, post: string];
  begin(): Promise<unknown>;
  save: string;
  /** What the company has of it. */
  there(): Promise<unknown[]>;
}

const cases: Record<string, Case> = {
  client: {
    command: ['crm/client', 'new'],
    async begin() {
      await bringTables();
      await clientnewPage.open();
      write('company_name');
    },
    save: '.client-new-save-button',
    there: inTable('client'),
  },
  contact: {
    command: ['crm/client/contact', 'editV2'],
    async begin() {
      await bringTables();
      await clientEditContactPage.open(CLIENT);
      write('firstName', 'Only');
      write('lastName', 'Once');
    },
    save: '.client-edit-save-button',
    there: inTable('contact'),
  },
  place: {
    command: ['crm/client/location', 'editV2'],
    async begin() {
      await bringTables();
      await clientEditLocationPage.open(CLIENT);
      write('siteName');
    },
    save: '.client-edit-loc-save-button',
    there: inTable('location'),
  },
  lead: {
    command: ['lead', 'edit'],
    async begin() {
      await leadnewPage.open(0, { clientID: CLIENT, clientName: 'Harbour' });
      write('title');
    },
    save: '.new-lead-save',
    async there() {
      const { data } = await leads.fetchLeadList.promise({ clientID: CLIENT, pipelineID: 0 });
      return data.filter(({ title }) => title === NAME);
    },
  },
  asset: {
    command: ['assets', 'saveAsset'],
    begin: () => assetDetailEditPage.open(21).then(() => write('name')),
    save: '.asset-save',
    there: async () => (await assets.fetchByPage.promise(0, 21, NAME, {})).results ?? [],
  },
  note: {
    command: ['note', 'addV2'],
    async begin() {
      notelistPage.newNoteNoPage(CLIENT, 0);
      write('note');
    },
    save: '.dialog-go',
    async there() {
      const { data } = await notes.fetchNotes.promise(0, { clientID: CLIENT }, '');
      return data.filter(({ note }) => note === NAME);
    },
  },
  zone: {
    command: ['crm/client/location', 'editZone'],
    async begin() {
      pickZone(PLACE).catch(() => {});
      await vi.waitFor(() => expect(openPopups()).toHaveLength(1));
      tap('.vlist-new-data-entry');
      write('zoneValue');
    },
    save: '.dialog-go',
    async there() {
      const { listData } = await sync.forms.promise(0);
      return Object.values(listData).filter(({ value }) => value === NAME);
    },
  },
  payment: {
    command: ['crm/invoice', 'addPayment2V3'],
    async begin() {
      await takePayment({ id: INVOICE, number: 'INV-31', kind: 'invoice', owed: '12.34' });
      tap('[value=CASH]');
    },
    save: '.payment-go',
    async there() {
      const { data } = await accountsLists.fetchPayments.promise(0, INVOICE, '');
      return data.filter(({ payamount }) => readAmount(payamount) === 12.34);
    },
  },
};

test.each(Object.entries(cases))(
  'a %s whose answer got lost is there once',
  async (_what, made) => {
    const { command, begin, save, there } = made;
    await begin();
    await company.reply(...command, { cut: true });
    tap(save);
    await vi.waitFor(() => expect(alert.mock.calls.map(([text]) => text)).toEqual([LOOKS_FIRST]));
    expect(await there()).toHaveLength(1);
    const form = document.querySelector(save) as HTMLElement;
    await vi.waitFor(() => expect(form.ariaBusy).toBeNull());
    tap(save);
    await vi.waitFor(() => expect(confirm).toHaveBeenCalledOnce());
    expect(confirm.mock.lastCall?.[0]).toMatch(/^The server has an? .+ Is it this one\?$/);
    await vi.waitFor(() => expect(document.querySelector('.preloader')).toBeNull());
    expect(await there()).toHaveLength(1);
    expect(alert).toHaveBeenCalledOnce();
  },
);

test.each(Object.entries(cases))(
  'who has left a %s whose answer got lost is told to look for it',
  async (_what, { command, begin, save }) => {
    await company.reply(...command, { cut: true, held: true });
    await begin();
    tap(save);
    await vi.waitFor(async () => expect(await company.requests(...command)).toHaveLength(1));
    for (const popup of openPopups()) popup.close();
    pages.open('home', '<div class="page"></div>');
    await company.release();
    await vi.waitFor(() => expect(alert.mock.calls[0]?.[0]).toBe(OUTCOME_UNKNOWN));
    await allHeard();
    expect(alert).toHaveBeenCalledOnce();
  },
);

test.each(['client', 'contact', 'place', 'lead', 'asset'])(
  'a further %s can be saved while the answer to the one before is on its way',
  async (what) => {
    const { command, begin, save } = cases[what] as Case;
    const areAsked = (times: number): Promise<void> =>
      vi.waitFor(async () => expect(await company.requests(...command)).toHaveLength(times));
    await company.reply(...command, { held: true });
    await begin();
    tap(save);
    await areAsked(1);
    pages.open('home', '<div class="page"></div>');
    await begin();
    tap(save);
    await areAsked(2);
    await company.release();
    await allHeard();
  },
);
