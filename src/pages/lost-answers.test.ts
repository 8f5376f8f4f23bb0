/*
 * Checks what becomes of a new record when the answer to its save command is lost or late. A table
 * of cases says, for each kind of record, which command it sends, how its form is opened and
 * filled, and what saves it; the tests run the same steps over all or some of them. Each test
 * starts with a new company and device, shapes the coming answer with company.reply, taps save,
 * and then counts requests or looks at the two spied dialogs.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { close } from '../api/db/connection';
import { client as clients } from '../api/db/crm/client';
import { NO_CONNECTION } from '../api/network/errors';
import { OUTCOME_UNKNOWN } from '../api/network/gateway';
import { timestamp } from '../api/timestamp';
import { myNS, quillavenState } from '../namespace';
import { openPopups, pages } from '../page-kit';
import { dialogs } from '../platform/dialogs';
import { takePayment } from '../shell/payment/take-payment';
import { listZones, pickZone } from '../shell/record-pickers/zone';
import { MAY_BE_THERE } from '../shell/send-once';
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
/**
 * Both dialogs are spied on, so no test waits for a person. What confirm answers is set in the
 * tests that need it.
 */
const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
const confirm = vi.spyOn(dialogs, 'confirm');
/** Opens the page that follows. */
const open = vi.fn();

beforeAll(() => {
  const neighbours = 'clientviewPage clientlistPage leadlistPage assetDetailViewPage dashboardPage';
  for (const name of neighbours.split(' ')) Object.assign(window, { [name]: { open } });
});
beforeEach(async () => {
  // What the test before left on screen goes first, while its database is still open.
  leave();
  // The next company gives its records the same ids.
  await close();
  await deviceWithForms({});
  await timestamp.init();
  company = await sampleCompany();
  Object.assign(myNS.session, { flags: 1 });
  // Comes last, so that calls made while setting up don't count.
  vi.clearAllMocks();
});
afterAll(close);

function leave(): void {
  for (const popup of openPopups()) popup.close();
  pages.open('home', '<div class="page"></div>');
}

/**
 * Fills the last field of that name in the document, as older pages or popups may hold one too. It
 * sets the value alone and fires no input event.
 */
const write = (name: string, text = NAME): void => {
  const fields = document.querySelectorAll<HTMLInputElement>(`[name="${name}"]`);
  Object.assign([...fields].at(-1) as HTMLInputElement, { value: text });
};
/**
 * Does nothing if no element matches, so a missing button shows up later, as a wait that fails.
 */
const tap = (selector: string): void =>
  [...document.querySelectorAll<HTMLElement>(selector)].at(-1)?.click();

interface Case {
  command: [type: string, post: string];
  begin(): Promise<unknown>;
  save: string;
  /** The same, begun anew, may be the one that was lost. */
  isKnownAgain?: boolean;
}

const cases: Record<string, Case> = {
  client: {
    command: ['crm/client', 'new'],
    begin: () => clientnewPage.open().then(() => write('company_name')),
    save: '.client-new-save-button',
    isKnownAgain: true,
  },
  contact: {
    command: ['crm/client/contact', 'editV2'],
    begin: () => clientEditContactPage.open(CLIENT).then(() => write('firstName')),
    save: '.client-edit-save-button',
  },
  place: {
    command: ['crm/client/location', 'editV2'],
    begin: () => clientEditLocationPage.open(CLIENT).then(() => write('siteName')),
    save: '.client-edit-loc-save-button',
  },
  lead: {
    command: ['lead', 'edit'],
    async begin() {
      await leadnewPage.open(0, { clientID: CLIENT, clientName: 'Harbour' });
      write('title');
    },
    save: '.new-lead-save',
  },
  asset: {
    command: ['assets', 'saveAsset'],
    begin: () => assetDetailEditPage.open(21).then(() => write('name')),
    save: '.asset-save',
  },
  note: {
    command: ['note', 'addV2'],
    async begin() {
      notelistPage.newNoteNoPage(CLIENT, 0);
      write('note');
    },
    save: '.dialog-go',
  },
  zone: {
    command: ['crm/client/location', 'editZone'],
    async begin() {
      // Not awaited, since the steps below work in the popup that it opens. A rejection is
      // swallowed, as it would otherwise be reported as unhandled.
      pickZone(PLACE).catch(() => {});
      await vi.waitFor(() => expect(openPopups()).toHaveLength(1));
      tap('.vlist-new-data-entry');
      write('zoneValue');
    },
    save: '.dialog-go',
    isKnownAgain: true,
  },
  payment: {
    command: ['crm/invoice', 'addPayment2V3'],
    async begin() {
      await takePayment({ id: INVOICE, number: 'INV-31', kind: 'invoice', owed: '12.34' });
      tap('[value=CASH]');
    },
    save: '.payment-go',
    isKnownAgain: true,
  },
};

/** Lets everything come to rest, and tells how often the command has been sent. */
async function timesSent({ command }: Case): Promise<number> {
  // Counting comes after everything is at rest, so that a request too many is caught as well.
  await allHeard();
  await vi.waitFor(() => expect(document.querySelector('.preloader')).toBeNull());
  return (await company.requests(...command)).length;
}

test.each(Object.entries(cases))(
  'a %s whose answer got lost is sent again only when people say so',
  async (_what, made) => {
    const { command, begin, save, isKnownAgain } = made;
    await begin();
    await company.reply(...command, { cut: true });
    tap(save);
    await vi.waitFor(() =>
      expect(alert.mock.calls.map(([text]) => text)).toEqual([OUTCOME_UNKNOWN]),
    );
    expect(await timesSent(made)).toBe(1);
    if (isKnownAgain) {
      // Here the form is opened afresh and given the same name; the other kinds are tried again
      // from the form that is still open.
      leave();
      await begin();
    }
    // Each pair is the answer to the question and the total sent afterwards: 2 leaves it at the 1
    // already sent, while 1 sends again and makes it 2.
    for (const [answer, sent] of [
      [2, 1],
      [1, 2],
    ] as const) {
      // Cleared in each round, so that the wait below sees this round's question and not the one
      // before.
      confirm.mockClear().mockResolvedValue(answer);
      tap(save);
      await vi.waitFor(() =>
        expect(confirm.mock.calls.map(([text]) => text)).toEqual([MAY_BE_THERE]),
      );
      expect(await timesSent(made)).toBe(sent);
    }
    // Still the one alert from the lost answer: neither declining nor sending again has brought
    // another.
    expect(alert).toHaveBeenCalledOnce();

    // The next one is another one.
    leave();
    await begin();
    tap(save);
    await vi.waitFor(async () => expect(await timesSent(made)).toBe(3));
    // The one call is from the last round, counted since its mockClear, so this save went out as
    // the third request without a question.
    expect(confirm).toHaveBeenCalledOnce();
  },
);

test.each(['asset', 'zone'])(
  'a try off line leaves it open whether a %s is there',
  async (what) => {
    const { command, begin, save } = cases[what] as Case;
    const lastTold = (): unknown => alert.mock.lastCall?.[0];
    await begin();
    await company.reply(...command, { cut: true });
    tap(save);
    await vi.waitFor(() => expect(lastTold()).toBe(OUTCOME_UNKNOWN));
    await allHeard();
    quillavenState.offlineMode = true;
    tap(save);
    await vi.waitFor(() => expect(lastTold()).toBe(NO_CONNECTION));
    await allHeard();
    expect(confirm).not.toHaveBeenCalled();
    quillavenState.offlineMode = false;
    confirm.mockResolvedValue(1);
    tap(save);
    // Two in all, the lost one and this one, so the try off line sent none. The question comes now
    // because the first is still in doubt.
    await vi.waitFor(async () => expect(await company.requests(...command)).toHaveLength(2));
    expect(confirm).toHaveBeenCalledOnce();
    await allHeard();
  },
);

test.each<[string, () => Promise<object[]>]>([
  ['client', () => clients.list.promise()],
  ['zone', () => listZones(PLACE)],
])('who looks for a %s whose answer got lost finds it on the device', async (what, listed) => {
  const { command, begin, save } = cases[what] as Case;
  await begin();
  await company.reply(...command, { cut: true });
  tap(save);
  // The whole list is searched as text, so it doesn't matter which field holds the name.
  await vi.waitFor(async () => expect(JSON.stringify(await listed())).toContain(NAME));
});

test.each(Object.entries(cases))(
  'who has left a %s whose answer got lost is told to look for it',
  async (_what, { command, begin, save }) => {
    // The answer is held back until release, so that the form is gone before the outcome is known.
    await company.reply(...command, { cut: true, held: true });
    await begin();
    tap(save);
    await vi.waitFor(async () => expect(await company.requests(...command)).toHaveLength(1));
    leave();
    await company.release();
    await vi.waitFor(() => expect(alert.mock.calls[0]?.[0]).toBe(OUTCOME_UNKNOWN));
    await allHeard();
    // The wait above passes at the first alert; this makes sure that no second one has followed.
    expect(alert).toHaveBeenCalledOnce();
  },
);

test.each(['client', 'contact', 'place', 'lead', 'asset'])(
  'a further %s can be saved while the answer to the one before is on its way',
  async (what) => {
    const { command, begin, save } = cases[what] as Case;
    const areAsked = (times: number): Promise<void> =>
      vi.waitFor(async () => expect(await company.requests(...command)).toHaveLength(times));
    // One of the same name may be the same.
    confirm.mockResolvedValue(1);
    // Neither answer comes before release, so the second save is made while the first is still
    // open. The counts are totals: 1, then 2.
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
