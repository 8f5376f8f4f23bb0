/*
 * Runs the hooks and helpers for users and groups against a sample company that stands in for the
 * server. A test first prepares a reply for a command, then calls the hook, and then checks the
 * result, the list that the hook holds or the request that went out. Commands are told apart by
 * their type and post; those sent to the user's edit page have an empty type.
 */
import dayjs from 'dayjs';
import { beforeEach, expect, test } from 'vitest';
import { sampleCompany, type TestCompany } from '../../../testing/company';
import { showHook } from '../../../testing/show-screen';
import { UserHelpers } from '../../helpers/user-helpers';
import { hostPage } from '../../host-page';
import { ENVIRONMENT_APP, setEnvironment } from '../adapter';
import useUserGroups from '../hooks/useUserGroups';
import useUsers from '../hooks/useUsers';

let company: TestCompany;

// Each test gets a company of its own, so requests and replies of one test don't show up in the
// next. The environment is set again because a test below switches it.
beforeEach(async () => {
  company = await sampleCompany();
  hostPage.myNS = { config: { server: company.address }, session: {} };
  setEnvironment('network');
});

/** What a command had on the wire, without what every one has. */
async function sent(type: string, post: string): Promise<string | undefined> {
  const [request] = await company.requests(type, post);
  // The nonce is cut out before the comparison, as it isn't part of what these tests check.
  return request && decodeURIComponent(request.body).replace(/__nonce=[^&]*&/, '');
}

// The dates cover the edges: one minute before 1970 is sent as -60, while an invalid date and the
// moment 0 are both sent as empty text. Fields that the user lacks, such as the phone, don't
// appear in the request at all.
test('a user travels in the fields and the order that the server expects', async () => {
  await company.reply('', 'editDetails', { body: { success: 41 } });
  const { current } = await showHook(useUsers);
  const user = {
    userType: '4',
    name: 'Ana',
    email: 'ana@copperline.example',
    userName: 'ana',
    dob: dayjs('1969-12-31T23:59:00Z'),
    startDate: dayjs(Number.NaN),
    endDate: new Date(0),
    groups: [4, 9],
    newPassword: 'hammer',
    emailPassword: true,
    base64Photo: false as const,
  };
  // The id 41 comes from `success` in the reply; the rest is the user as given.
  expect(await current.create(user)).toEqual({ ...user, id: 41 });
  expect(await sent('', 'editDetails')).toBe(
    'post=editDetails&_ajax=true&id=0&userType=4&agentName=Ana&agent_email=ana@copperline.example' +
      '&agent_dob=-60&agent_startDate=&agent_endDate=&agent_userName=ana&base64Photo=false' +
      '&userGroup[]=4&userGroup[]=9&email_password=1&newPassword=hammer',
  );
});

test('a list of users follows what the server has done', async () => {
  const hook = await showHook(useUsers);
  // One id is text and the update below uses the number 12, so the row has to be found whatever
  // the type of its id.
  hook.current.set([{ id: '12', name: 'Old' }, { id: 3 }]);
  await company.reply('', 'editDetails', { body: {} });
  await hook.current.update({ id: 12, name: 'New' });
  await expect.poll(() => hook.current.data).toEqual([{ id: 12, name: 'New' }, { id: 3 }]);

  await company.reply('', 'editDetails', { error: 'The name is taken.' });
  await expect(hook.current.update({ id: 3, name: 'New' })).rejects.toThrow('The name is taken.');
  // The network adapter for users has no delete, so this rejects. Neither failure may touch the
  // two rows.
  await expect(hook.current.del([3])).rejects.toThrow();
  expect(hook.current.data).toHaveLength(2);

  // Values as the server may store them: the text 'false' for a phone is read as empty, an empty
  // date as undefined, and 0 or '0' as a date whose number is 0. Unknown fields such as `note` are
  // kept.
  const stored = { id: '12', phone: 'false', dob: '', startDate: '0', endDate: 0, note: 7 };
  await company.reply('', 'read', { body: { user: stored } });
  const read = await hook.current.read(12);
  expect(read).toMatchObject({ id: '12', phone: '', dob: undefined, note: 7 });
  expect([read.startDate, read.endDate].map(Number)).toEqual([0, 0]);
  await expect.poll(() => hook.current.data).toHaveLength(3);
  // A reply without a user makes the adapter answer undefined, which the hook turns into an error.
  await company.reply('', 'read', { body: {} });
  await expect(hook.current.read(99)).rejects.toThrow('no longer exists');
});

test('orders of a user are saved, or false tells that nobody was reached', async () => {
  const { current } = await showHook(useUsers);
  await company.reply('user', 'mainMenuOrder', { body: { success: 1 } });
  expect(await current.menuOrder({ order: [2, 1] })).toMatchObject({ success: 1 });
  expect(await sent('user', 'mainMenuOrder')).toBe(
    'type=user&post=mainMenuOrder&global=true&order[]=2&order[]=1&_ajax=true',
  );
  // Off line, the order is answered with false and no error. The state is deleted afterwards
  // because beforeEach doesn't reset it, and later tests would be off line too.
  hostPage.quillavenState = { offlineMode: true };
  expect(await current.tabOrder({})).toBe(false);
  delete hostPage.quillavenState;
});

test('groups come all at once; the app itself has none', async () => {
  const groups = [{ id: 4, title: 'Plumbers', default: '1' }];
  await company.reply('dbtable', 'grouplist', { body: { data: groups } });
  const hook = await showHook(useUserGroups);
  expect(await hook.current.list()).toEqual(groups);
  expect(await sent('dbtable', 'grouplist')).toBe(
    'post=grouplist&type=dbtable&_ajax=true&global=true&extra[order]=[{"field":"id","sort":"asc"}]&data[nolimit]=true',
  );
  // The same hook now finds no adapter. Its call rejects, but the groups it has already loaded
  // stay.
  setEnvironment(ENVIRONMENT_APP);
  await expect(hook.current.list()).rejects.toThrow('no adapter for "group"');
  expect(hook.current.data).toEqual(groups);
});

// Names arrive with HTML entities and ids as text; the choices have plain text and numbers.
test('users become choices, archived ones by their name', async () => {
  const rows = [
    { id: '7', name: 'Ana &amp; Co', usertype: '4', deleted: '1' },
    { id: '8', name: 'Bo', usertype: '3', deleted: '0' },
  ];
  // One reply for each of the two successful calls below; the third call gets the error.
  for (let i = 0; i < 2; i++) await company.reply('dbtable', 'userlist', { body: { data: rows } });
  expect(await UserHelpers.users('a', { all: true, companyID: 5 })).toEqual([
    { value: 7, label: 'Ana & Co (archived)', type: 4 },
    { value: 8, label: 'Bo', type: 3 },
  ]);
  // Here the name has no '(archived)' suffix, and `deleted` tells it instead.
  expect((await UserHelpers.allUsers())[0]).toEqual({
    value: 7,
    label: 'Ana & Co',
    type: 4,
    deleted: 1,
  });
  // A refused list gives no choices rather than an error.
  await company.reply('dbtable', 'userlist', { error: 'Closed.' });
  expect(await UserHelpers.users()).toEqual([]);
  // The requests come in the order of the calls, so the skipped one belongs to allUsers.
  const [first, , last] = await company.requests('dbtable', 'userlist');
  expect(first?.fields.data).toMatchObject({ search: 'a', nolimit: '1', all: '1', companyID: '5' });
  // Without arguments neither `all` nor `companyID` is sent.
  expect(Object.keys(Object(last?.fields.data)).sort()).toEqual([
    'length',
    'nolimit',
    'search',
    'start',
  ]);
});
