/*
 * Tries the hooks that keep a list of records, and a few related ones, on small adapters that
 * stand on the host page in place of the package's own. Most tests run an operation, then wait for
 * the list or for a message on the page, since state set by a hook is seen only after the next
 * render. Messages and the registered adapter are shared by the whole page, so they are cleared
 * after each test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { showHook } from '../../../testing/show-screen';
import { closeSnackbar } from '../../components/providers/snackbars';
import { hostPage } from '../../host-page';
import { ENVIRONMENT_APP, setEnvironment } from '../adapter';
import useClient from './useClient';
import useClientNotes from './useClientNotes';
import useClientPortalAccess, { evaluateClientPortalStatus } from './useClientPortalAccess';
import useContacts from './useContacts';
import useCrmTemplates from './useCrmTemplates';
import useLocations from './useLocations';
import useReminders from './useReminders';
import useResources from './useResources';
import useTasks, { completedTaskMessages } from './useTasks';
import useZones from './useZones';

beforeEach(() => {
  setEnvironment('network');
  // Failures are provoked on purpose here; without a reporter of the page they would go to
  // `console.error`.
  hostPage.log_error = () => {};
});

afterEach(async () => {
  // Messages wait for each other, and would be there in the next test.
  await vi.waitUntil(() => {
    // Called again on each round, because closing one message may let the next one in the queue
    // appear.
    closeSnackbar();
    return !document.querySelector('.notistack-Snackbar');
  });
  hostPage.qlv = undefined;
});

/** Puts operations of a test's own in place of the package's adapter. */
const answer = (type: string, adapter: object): void => {
  // The key `network` has to match the environment set before each test, or the lookup would pass
  // this adapter by and load the package's own.
  hostPage.qlv = { adapters: { [type]: { network: adapter } } };
};

const shown = (text: string): Promise<unknown> =>
  expect.element(page.getByText(text, { exact: true }).last()).toBeVisible();
/**
 * Looks once and doesn't wait, so a `false` means something only after a message that must have
 * come by then has been seen.
 */
const isShown = (text: string): boolean => page.getByText(text, { exact: true }).length > 0;

test('what the server refuses changes nothing and is not told as saved', async () => {
  // The promise is fulfilled, not rejected: it is the `error` text that makes `useAdapter` throw.
  const refuse = async (): Promise<object> => ({ error: 'Locked by the office.' });
  const adapter = { create: refuse, update: refuse, delete: refuse, list: refuse };
  answer('zone', adapter);
  const hook = await showHook(useZones);
  const hall = { id: 7, value: 'Hall' };
  // The list needs a row to begin with, otherwise a change that wrongly got through could go
  // unnoticed.
  hook.current.set([hall]);
  for (const change of [
    () => hook.current.create({ value: 'Attic' }),
    () => hook.current.update({ id: 7, value: 'Attic' }),
    () => hook.current.del([7]),
    () => hook.current.list(),
  ]) {
    await expect(change()).rejects.toThrow('Locked by the office.');
  }
  await shown('Locked by the office.');
  expect(hook.current.zones).toEqual([hall]);
  expect(isShown('Saved successfully') || isShown('Deleted successfully')).toBe(false);
});

test('a list takes up every change, also of several at once', async () => {
  // The two rows made below get the ids 10 and 11.
  let id = 10;
  answer('zone', {
    create: async (zone: object) => ({ ...zone, id: id++ }),
    update: async (zone: object) => zone,
    delete: async () => ({ success: 1 }),
    list: async () => undefined,
  });
  const hook = await showHook(useZones);
  // These functions come from the first render and are used for all that follows, so a change must
  // build on the list as it is now and not as it was in that render.
  const { create, update, del, list } = hook.current;
  // If each started from the empty list that it saw, the later one would wipe out the earlier row.
  await Promise.all([create({ value: 'Hall' }), create({ value: 'Attic' })]);
  // An update does find row 10 by the text '10', and the row then carries the text as its id. This
  // is what the deletion below relies on.
  await update({ id: '10', value: 'North hall' });
  await expect
    .poll(() => hook.current.zones)
    .toEqual([
      { id: '10', value: 'North hall' },
      { id: 11, value: 'Attic' },
    ]);
  await shown('Saved successfully');
  // A text isn't the number that it reads like, when something is to go.
  await del([10, 11]);
  // Row 11 is gone, while the number 10 doesn't match the text '10'.
  await expect.poll(() => hook.current.zones).toEqual([{ id: '10', value: 'North hall' }]);
  // The adapter answers with undefined, which counts as an empty list.
  await list();
  await expect.poll(() => hook.current.zones).toEqual([]);
});

test('nobody is told of a change that no server has heard of', async () => {
  const hooks = [
    useClientNotes,
    useCrmTemplates,
    useContacts,
    useLocations,
    useZones,
    useResources,
  ];
  // Rounds 0 to 5 try the six hooks in the app; rounds 6 and 7 repeat notes and templates in the
  // network environment, where their deletion is refused as well.
  for (const [place, useHook] of [...hooks, useClientNotes, useCrmTemplates].entries()) {
    setEnvironment(place < hooks.length ? ENVIRONMENT_APP : 'network');
    const hook = await showHook<Pick<ReturnType<typeof useContacts>, 'set' | 'create' | 'del'>>(
      useHook as typeof useContacts,
    );
    hook.current.set([{ id: 5 }]);
    await expect(hook.current.del([5], 4)).rejects.toThrow("can't be done");
    // The hooks name their list differently, such as `data`, `zones` or `locations`, so it is
    // looked for among all values. The row must have survived the refused deletion.
    await expect.poll(() => Object.values(hook.current)).toContainEqual([{ id: 5 }]);
    // Creating is tried only in the app; the two network rounds are about deletion alone.
    if (place < hooks.length)
      await expect(hook.current.create({}, 4)).rejects.toThrow("can't be saved");
  }
  await shown("This can't be saved here.");
  expect(isShown('Saved successfully') || isShown('Deleted successfully')).toBe(false);
});

test('a page of notes gives its rows to the list, and a new note stands there as it was written', async () => {
  answer('clientNote', {
    // The caller gets this whole reply with its total, and the list takes just the rows in `data`.
    list: async () => ({ data: [{ id: 1 }], recordsTotal: 80 }),
    create: async () => ({ id: 2, name: 'Ana' }),
  });
  const hook = await showHook(useClientNotes);
  expect(await hook.current.list({}, 0, 20)).toMatchObject({ recordsTotal: 80 });
  // The promise gives the server's bare reply, while the row in the list is completed with the
  // text and the time of writing.
  expect(await hook.current.create({ note: 'Gate code 7' }, 4)).toEqual({ id: 2, name: 'Ana' });
  await expect
    .poll(() => hook.current.data)
    .toEqual([
      { id: 1 },
      { id: 2, name: 'Ana', note: 'Gate code 7', dateCreated: expect.any(Number) },
    ]);
});

test('a saved client stands in the list as the server keeps it', async () => {
  const stored = { id: 7, contactType: ['Customer', false], billingName: 'Weir & Sons' };
  answer('client', {
    // Any other id gives `false`, which stands for a client that can't be loaded.
    read: async (id: number) => id === 7 && stored,
    update: async (client: object) => client,
  });
  const hook = await showHook(useClient);
  expect(await hook.current.read(7)).toBe(stored);
  // The list holds a tidied copy, without the `false` among the types and with an empty `source`;
  // the caller above got the stored object itself.
  await expect
    .poll(() => hook.current.data)
    .toEqual([{ ...stored, contactType: ['Customer'], source: [] }]);
  await expect(hook.current.read(8)).rejects.toThrow("couldn't be loaded");
  // The adapter registered here has no `delete`, and that is an error instead of a silent success.
  await expect(hook.current.del([7])).rejects.toThrow("can't be done");

  // Of these three values just '5550' is to be left in the contact list.
  const custom = ['', false, '5550'].map((value) => ({ type: 'Mobile', value }));
  // The id is a text, whereas the same contact has the number 3 in the client's list. They must be
  // matched as texts.
  const primaryContact = { id: '3', custom };
  const saved = await hook.current.update({
    id: '7',
    statusDefault: 'Active',
    status: ['Waiting'],
    primaryContact,
    contact: [{ id: 2 }, { id: 3 }],
  });
  // `statusDefault` moves to the front of `status` and is gone as a field. The second contact is
  // replaced by the edited one with its blank values dropped, but `primaryContact` itself keeps
  // all three.
  expect(saved).toEqual({
    id: '7',
    status: ['Active', 'Waiting'],
    primaryContact,
    contact: [{ id: 2 }, { id: '3', custom: [{ type: 'Mobile', value: '5550' }] }],
  });
  // The text '7' replaces the row that was read under the number 7, so there is still one client.
  await expect.poll(() => hook.current.data).toEqual([saved]);
});

test('contacts are found by name and details, also among the clients of the company', async () => {
  const ann = {
    id: 1,
    firstName: 'Ann',
    lastName: 'false',
    custom: { 0: { value: '5550', extra: '+61' } },
  };
  answer('contact', {
    list: async () => [ann, { id: 2, firstName: 'Bo', lastName: 'Lee' }],
    read: async () => ({ id: 2, firstName: 'Bo', lastName: 'Kerr' }),
    create: async (contact: object) => ({ ...contact, id: 3 }),
    listAny: async ({ search }: { search: string }) => [
      { id: 'c12', cID: 12, companyName: search },
      { id: '345', cID: 12, companyName: search, firstname: 'Ann', lastname: 'Lee' },
      { id: 7, cID: 12, companyName: search },
    ],
  });
  const hook = await showHook(useContacts);
  await hook.current.list(12);
  const expectFound = async (search: string, ids: number[]): Promise<void> => {
    hook.current.filter({ search });
    await expect.poll(() => hook.current.filteredData.map(({ id }) => id)).toEqual(ids);
  };
  await expectFound('', [1, 2]);
  // The number is found with its prefix: '+61' and '5550' are joined for the search.
  await expectFound('+615550', [1]);
  // Reading puts the fresh contact in the place of the listed one, so Bo is found as Kerr from
  // here on. Case doesn't matter.
  await hook.current.read(2);
  await expectFound('bo KERR', [2]);
  expect(await hook.current.create({ firstName: 'Cy' })).toEqual({ id: 3, firstName: 'Cy' });
  await expectFound('cy', [3]);

  // Three rows go in and two come out: 'c12' becomes the client 12, '345' the contact Ann Lee, and
  // the row with the bare number 7 and no name is left out.
  const [client, contact, ...others] = await hook.current.listWithClients({ search: 'Weir' });
  expect(client).toMatchObject({
    key: 'client-12',
    clientName: 'Weir',
    name: 'Weir',
    isClient: true,
  });
  expect(contact).toMatchObject({ key: 'contact-345', name: 'Ann Lee', isClient: false });
  expect(others).toEqual([]);
});

test('a new location belongs to the client for whom it was made', async () => {
  answer('location', {
    // The reply names client 1 on purpose; the 7 that the caller passes has to win.
    create: async (site: object) => ({ ...site, id: 12, clientid: 1 }),
    read: async () => null,
  });
  const hook = await showHook(useLocations);
  const stored = await hook.current.create({ siteName: 'Depot', city: 'Sydney' }, 7);
  expect(stored).toMatchObject({ id: 12, clientid: 7, address: 'Sydney', hasAddress: true });
  await expect.poll(() => hook.current.locations).toEqual([stored]);
  // Even when the server has nothing, the caller gets a location, with an empty address.
  expect(await hook.current.read(13, 7)).toMatchObject({ hasAddress: false, address: '' });
});

test('people hear of what they have done with their tasks', async () => {
  const done = async (): Promise<object> => ({ success: 1 });
  answer('tasks', {
    complete: done,
    uncomplete: done,
    changeStatus: async () => undefined,
    update: async (task: object) => task,
    // A count that comes as `false` is told as 0.
    getOverdueCount: async () => false,
  });
  const hook = await showHook(useTasks);
  const { uncomplete, changeStatus, completeWorkflow, complete, getOverdueCount } = hook.current;
  await uncomplete([4]);
  await shown('Task successfully reopened');
  await uncomplete([]);
  // An empty list of tasks still succeeds, and 0 takes the plural.
  await shown('0 Tasks successfully reopened');
  expect(await getOverdueCount()).toBe(0);

  // The praise is one of several texts, so any of them will do.
  const praised = (): boolean => completedTaskMessages.some(isShown);
  await changeStatus(4, false);
  await completeWorkflow({ id: 4 });
  // Neither a change of status to `false` nor the completed workflow brings praise; only
  // `complete` below does.
  expect(praised()).toBe(false);
  await complete(4);
  await vi.waitUntil(praised);
});

test('a reminder counts as scheduled only once the server has it', async () => {
  const create = vi.fn();
  answer('reminder', { create });
  const onSubmit = vi.fn();
  const hook = await showHook(() => useReminders({ onSubmit }));
  const submit = () => hook.current.handleSubmit({ reminder: { id: 7 } }, new Event('submit'));

  create.mockResolvedValueOnce(false);
  expect(await submit()).toBe(false);
  // `true` isn't a text, so `useAdapter` lets this reply through, and the hook itself has to turn
  // it into an entry in `errors`.
  create.mockResolvedValueOnce({ error: true });
  expect(await submit()).toBe(false);
  await expect
    .poll(() => hook.current.errors)
    .toEqual(['Unable to submit form because the following error occurred: true']);
  create.mockResolvedValueOnce({ error: 'No such number.' });
  // An `error` text, on the other hand, is thrown by `useAdapter` and reaches the caller as a
  // rejection.
  await expect(submit()).rejects.toThrow('No such number.');
  expect(onSubmit).not.toHaveBeenCalled();
  expect(isShown('Reminder successfully scheduled.')).toBe(false);

  create.mockResolvedValueOnce({ success: 7 });
  await submit();
  await shown('Reminder successfully scheduled.');
  // Exactly once also proves that the three failed attempts before didn't call it.
  expect(onSubmit).toHaveBeenCalledExactlyOnceWith({ id: 7, reminder: { id: 7 } });
});

test('a page of documents comes with the count of all pages; photos leave it alone', async () => {
  answer('resource', {
    list: async () => ({ rows: [{ id: 3 }], rowCount: 61 }),
    listPhotos: async () => [{ id: 9 }],
  });
  const hook = await showHook(useResources);
  await hook.current.list();
  await expect.poll(() => hook.current.data).toEqual([{ id: 3 }]);
  await hook.current.listPhotos({});
  await expect.poll(() => hook.current.data).toEqual([{ id: 9 }]);
  // The photos come as a plain array without a count, so the 61 of the documents stays.
  expect(hook.current.countTotal).toBe(61);
});

test('the portal of a client is in use when somebody may enter it and there is something to see', async () => {
  const jobs = { clientPortalEnabled: true, jobSettings: { enabled: true } };
  const access = [{ contactID: 7 }];
  // The bare switch `clientPortalEnabled: true` is no section, so the first case fails in spite of
  // its contact. With nothing at all, the missing sections are named before the missing contacts.
  for (const [list, settings, message] of [
    [access, { clientPortalEnabled: true }, 'No sections enabled'],
    [[], jobs, 'No contacts enabled'],
    [null, null, 'No sections enabled'],
    [access, jobs, 'Client Portal Active'],
  ] as const) {
    const status = message === 'Client Portal Active';
    expect(evaluateClientPortalStatus(list, settings)).toEqual({ status, message });
  }

  const revoke = vi.fn(async () => ({}) as object);
  answer('clientPortalAccess', {
    revoke,
    listAccess: async () => ({ payload: access }),
    loadClient: async () => jobs,
  });
  const hook = await showHook(useClientPortalAccess);
  // Nothing has succeeded yet, so the status is still the 0 for unknown.
  expect(hook.current.clientStatus).toEqual({ status: 0, message: '' });
  const status = await hook.current.checkStatus(4);
  // `checkStatus` judges the replies and the hook judges its own state; both must come to the
  // same.
  await expect.poll(() => hook.current.clientStatus).toEqual(status);
  await hook.current.revoke(4, 7);
  // The single contact 7 is sent as a list.
  expect(revoke).toHaveBeenCalledWith({ clientID: 4, contactIDs: [7] });
  await shown('Saved successfully');
  revoke.mockResolvedValueOnce({ error: 'Not yours.' });
  // The failure doesn't reach the caller. Two messages tell of it instead, the server's own text
  // and the general one.
  expect(await hook.current.revoke(4, 7)).toBeUndefined();
  await shown('Not yours.');
  await shown('Failed to remove contacts');
});
