/*
 * Tests the sample company that other tests use as their server: signing in, scripted and held
 * replies, separate copies, and the way of a form from upload to reading. Requests go out by plain
 * `fetch`, without the app's own network code. Each test opens a copy first, since that is what
 * sets the server's address.
 */
import { strToU8, zipSync } from 'fflate';
import { expect, test, vi } from 'vitest';
import { myNS } from '../namespace';
import { sampleCompany } from './company';

/**
 * The address is read at each call, so a request goes to the copy that was opened last.
 */
const post = (fields: Record<string, string>): Promise<Response> =>
  fetch(`${myNS.config.server}?d=${Date.now()}`, {
    method: 'POST',
    body: new URLSearchParams(fields),
  });

const sam = { type: 'auth', post: 'login', company: 'copperline', username: 'sam' };

test('signs a worker in and refuses a stranger', async () => {
  const company = await sampleCompany();
  const welcome = await (await post({ ...sam, password: 'spanner' })).json();
  expect(welcome).toMatchObject({ userID: 31, companyID: 4120, timezoneValue: 'Australia/Sydney' });
  expect(welcome.sid).toBeTruthy();

  const refused = await (await post({ ...sam, password: 'wrench' })).json();
  // `toEqual` allows no further key, so a refused login brings no `sid`.
  expect(refused).toEqual({ error: expect.stringContaining('incorrect') });

  // Refused logins are logged too, in the order in which they came.
  const logged = await company.requests('auth', 'login');
  expect(logged.map(({ fields }) => fields.password)).toEqual(['spanner', 'wrench']);
});

test('scripted replies are used once, in order, then the company answers itself', async () => {
  const company = await sampleCompany();
  await company.reply('form', 'list', { body: { data: [1] } });
  await company.reply('form', 'list', { error: 'Closed for today.' });
  await company.reply('form', 'list', { status: 500, body: '' });
  await company.reply('form', 'list', { html: '<h1>Busy</h1>' });
  await company.reply('form', 'list', { lost: true });
  const list = { type: 'form', post: 'list' };

  // The script gave only `data`; the company adds its `companyID` to it.
  expect(await (await post(list)).json()).toMatchObject({ data: [1], companyID: 4120 });
  expect(await (await post(list)).json()).toMatchObject({ error: 'Closed for today.' });
  const failed = await post(list);
  expect([failed.status, await failed.text()]).toEqual([500, '']);
  expect(await (await post(list)).text()).toBe('<h1>Busy</h1>');
  // A lost reply makes `fetch` itself reject, unlike the status 500 above, which still is an
  // answer.
  await expect(post(list)).rejects.toThrow();
  // The lost one counts as well: the request arrived, only its answer didn't.
  expect(await company.requests('form')).toHaveLength(5);
});

test('a held reply comes when the test releases it, those to other commands go on waiting', async () => {
  const company = await sampleCompany();
  const heard: string[] = [];
  const ask = async (name: string): Promise<void> => {
    await company.reply('form', name, { held: true, body: { name } });
    void post({ type: 'form', post: name }).then(async (reply) =>
      heard.push((await reply.json()).name),
    );
    // The answer can't be awaited here, as it is held. Waiting for the request instead makes sure
    // that `list` arrives before `load`.
    await vi.waitFor(async () => expect(await company.requests('form', name)).toHaveLength(1));
  };
  await ask('list');
  await ask('load');
  // `load` was asked second but is heard first, so a release by name passes over what else is
  // held.
  await company.release('form', 'load');
  await expect.poll(() => heard).toEqual(['load']);
  await company.release();
  await expect.poll(() => heard).toEqual(['load', 'list']);
});

test('copies know nothing of each other', async () => {
  const first = await sampleCompany();
  // Sent before the second copy is opened, so it reaches the first. Whether the login succeeds
  // doesn't matter, only that it is logged.
  await post(sam);
  const second = await sampleCompany();
  expect(await second.requests()).toEqual([]);
  expect(await first.requests()).toHaveLength(1);
});

test('a form that is sent in as an archive can be read back, answers and files', async () => {
  const company = await sampleCompany();
  const ask = async (fields: Record<string, string>): Promise<Record<string, never>> =>
    (await post({ username: 'sam', ...fields })).json();
  // The slot tells where to upload (`upload_url`), by which method (`verb`), and the `id` of the
  // new form.
  const slot = await ask({ type: 'request', post: 'uploadV2-md5', 'data[formID]': '513' });
  // The é shows that letters beyond ASCII survive the archive as UTF-8.
  const answers = { 3: { 0: { value: { text: 'Done é' } } } };
  const archive = zipSync({
    '1700/data.json': strToU8(JSON.stringify(answers)),
    '1700/4.0.jpg': strToU8('photo'),
  });
  const body = new Blob([new Uint8Array(archive)]);
  expect((await fetch(slot.upload_url ?? '', { method: slot.verb, body })).ok).toBe(true);
  // Comes after the upload and before the form is loaded: it names the form whose archive has
  // arrived.
  await ask({ type: 'request', post: 'handshake', formID: String(slot.id) });

  const form = await ask({ type: 'form', post: 'load', id: String(slot.id) });
  expect(form.storeData).toEqual(answers);
  // The archive's folder was 1700, yet the photo is found under the slot's id.
  const photo = await fetch(`${company.address}file/upload/${slot.id}/4.0.jpg?skipserve=true`);
  expect(await photo.text()).toBe('photo');
});
