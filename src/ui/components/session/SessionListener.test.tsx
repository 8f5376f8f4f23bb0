/*
 * Runs `SessionListener` in a browser against a sample company, while `phone`, a second member of
 * the same channel, plays the worker's other device. What the phone receives lands in `heard`, so
 * its length counts the announcements of the device under test. The phone joins before the
 * listener is shown and so misses none of them. Most tests wait for the first announcement before
 * the phone speaks, as it proves that the listener has joined.
 */
import Drawer from '@mui/material/Drawer';
import type { ReactElement } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { sampleCompany, type TestCompany } from '../../../testing/company';
import { showScreen } from '../../../testing/show-screen';
import { ENVIRONMENT_APP, setEnvironment } from '../../adapters/adapter';
import { getDeviceUuid } from '../../helpers/device-uuid';
import { hostPage } from '../../host-page';
import { type Channel, joinChannel } from '../../network/realtime';
import { SessionListener } from './SessionListener';

/**
 * The phone and the listener have to join under the same name to hear each other.
 */
const name = 'private-user-35-environment-PROD';
const tom = { company: 'copperline', username: 'tom', password: 'washer' };
const goOn = page.getByRole('button', { name: 'Continue on this device' });

let company: TestCompany;
let heard: unknown[];
let phone: Channel;

/** Another device of the same worker. */
function joinWithPhone(): Promise<Channel> {
  return new Promise((resolve) => {
    // `onJoined` reads `channel`, so it relies on being called after `joinChannel` has returned.
    const channel = joinChannel({
      key: '',
      cluster: 'ap4',
      address: company.address,
      name,
      authorise: async (connection) => {
        const command = { type: 'universal', post: 'pusher_auth', ...connection, ...tom };
        const body = new URLSearchParams(command);
        return (await fetch(company.address, { method: 'POST', body })).json();
      },
      onJoined: () => resolve(channel),
      hear: { 'client-user-active': (sender) => heard.push(sender) },
    });
  });
}

// The storage is emptied first because a pause and the time of the last announcement would carry
// over from the test before. The company has to exist before the phone can ask it for the channel.
beforeEach(async () => {
  localStorage.clear();
  heard = [];
  company = await sampleCompany();
  hostPage.myNS = { config: { server: company.address }, session: {} };
  phone = await joinWithPhone();
  // The page of a test stands in a frame, where nothing is shown.
  vi.stubGlobal('parent', window);
});
afterEach(() => {
  vi.unstubAllGlobals();
  phone.leave();
});

/**
 * A function, because `company` has no value until `beforeEach` has run.
 */
const listener = (): ReactElement => (
  <SessionListener
    pusherChannel={name}
    pusherKey=""
    pusherCluster="ap4"
    pusherAddress={company.address}
    domain={company.address}
    requestParams={tom}
  />
);

test('of two devices the one that was used last goes on', async () => {
  showScreen(listener());
  const own = { uuid: getDeviceUuid() };
  await expect.poll(() => heard).toEqual([own]);

  // The listener ignores its own uuid coming back; the phone's is the one that pauses it.
  phone.send('client-user-active', own);
  phone.send('client-user-active', { uuid: 'phone' });
  await expect.element(goOn).toBeVisible();
  expect(localStorage.getItem('qlvShowOverlay')).toBe('1');
  // Joining doesn't set the time of the last announcement, so the interval wouldn't hold this one
  // back. The pause alone keeps the device silent.
  window.dispatchEvent(new Event('focus'));
  expect(heard).toHaveLength(1);

  await goOn.click();
  await expect.element(goOn).not.toBeInTheDocument();
  expect(localStorage.getItem('qlvShowOverlay')).toBeNull();
  await expect.poll(() => heard).toEqual([own, own]);

  // The phone asked before the listener was shown, so the last request is the listener's. The list
  // pins the order in which it joins connection, command and `requestParams`.
  const asked = (await company.requests('universal', 'pusher_auth')).at(-1);
  expect(Object.keys(asked?.fields ?? {}).join()).toBe(
    'socket_id,channel_name,post,type,_ajax,global,company,username,password',
  );
});

test('a device in use says so now and then, not at each glance', async () => {
  // The company's interval is a minute.
  localStorage.setItem('lastActiveTimestamp', String(Date.now() - 61_000));
  // The stored time is read once, when the watch starts, so it has to be set before this. The
  // first announcement comes from joining, whatever the interval. The first focus adds the second,
  // as 61 seconds exceed 60, and stores a new time, which silences the next focus.
  showScreen(listener());
  await expect.poll(() => heard).toHaveLength(1);
  window.dispatchEvent(new Event('focus'));
  await expect.poll(() => heard).toHaveLength(2);
  window.dispatchEvent(new Event('focus'));
  // Leaves a surplus announcement time to arrive before the count is taken.
  await new Promise((resolve) => setTimeout(resolve, 200));
  expect(heard).toHaveLength(2);
});

/**
 * Grows with each call and across tests, so the pretended time moves on from one call to the next:
 * 11 seconds ahead at first, then 22.
 */
let later = 0;

/** Somebody looks at the page again, when it is time to ask anew what is switched on. */
async function comeBack(): Promise<void> {
  later += 11_000;
  const asked = async (): Promise<number> => (await company.requests('system')).length;
  const before = await asked();
  // Only `Date` is faked. The polling and the wait below need timers that run.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + later });
  document.dispatchEvent(new Event('visibilitychange', { bubbles: true }));
  await expect.poll(asked).toBeGreaterThan(before);
  // The request has been counted, but its answer still has to reach the component.
  await new Promise((resolve) => setTimeout(resolve, 200));
  vi.useRealTimers();
}

test.each([
  ['the page of a Wi-Fi log-in', { html: '<!doctype html><form>Accept' }],
  ['an error', { error: 'Busy.' }],
  ['a reply without the flag', { body: {} }],
])('%s in place of what the company has switched on frees no paused device', async (_, answer) => {
  showScreen(listener());
  // An announcement proves that the flag has arrived as switched on, so the bad answer below comes
  // after a good one.
  await expect.poll(() => heard).toHaveLength(1);
  phone.send('client-user-active', { uuid: 'phone' });
  await expect.element(goOn).toBeVisible();

  await company.reply('system', 'environmentFlag', answer);
  await comeBack();
  await expect.element(goOn).toBeVisible();
  await comeBack();
});

test('a device whose question for the channel got lost asks again', async () => {
  // The phone has its permission already, so this failure meets the listener. Its announcement can
  // get through only after a second request.
  await company.reply('universal', 'pusher_auth', { status: 502, body: '' });
  showScreen(listener());
  await expect.poll(() => heard).toHaveLength(1);
});

test('a pause is for the worker who went on elsewhere, not for the next one here', async () => {
  localStorage.setItem('qlvShowOverlay', '1');
  localStorage.setItem('qlvPausedChannel', 'private-user-32-environment-PROD');
  // The stored pause names channel 32 and the listener has 35, so it counts as not paused: it
  // announces itself on joining and shows no overlay.
  showScreen(listener());
  await expect.poll(() => heard).toHaveLength(1);
  expect(goOn.elements()).toEqual([]);
});

test('the pause can be heard and left over an open drawer', async () => {
  showScreen(listener());
  await expect.poll(() => heard).toHaveLength(1);
  showScreen(
    <Drawer open>
      <button type="button">Save</button>
    </Drawer>,
  );
  // The drawer has to be open before the pause comes, since the overlay disables what it finds
  // below at the moment it appears.
  await expect.element(page.getByRole('button', { name: 'Save' })).toBeVisible();
  phone.send('client-user-active', { uuid: 'phone' });
  await expect.element(goOn).toBeVisible();
  // The overlay itself has the focus at first, so a single Tab leads to its first button.
  await userEvent.keyboard('{Tab}');
  await expect.element(goOn).toHaveFocus();
  await userEvent.keyboard('{Enter}');
  await expect.element(goOn).not.toBeInTheDocument();
});

test('a wait that ends below the pause gives no key to what it lay over', async () => {
  showScreen(listener());
  await expect.poll(() => heard).toHaveLength(1);
  const popup = document.body.appendChild(document.createElement('div'));
  const notes = popup.appendChild(document.createElement('input'));
  // Already inert when the pause comes, so the overlay leaves it out of the parts it disables.
  // Only its watch on the focus can keep the key away once `inert` is lifted.
  popup.inert = true;
  phone.send('client-user-active', { uuid: 'phone' });
  await expect.element(goOn).toBeVisible();
  popup.inert = false;
  notes.focus();
  await userEvent.keyboard('x');
  expect(notes.value).toBe('');
  popup.remove();
});

test('a sign-out of this page ends the watch, once; other pages have no say', async () => {
  // No channel is stored beside it, which counts as a pause for whichever channel asks, so the
  // overlay shows at once.
  localStorage.setItem('qlvShowOverlay', '1');
  const farewells: unknown[] = [];
  const hear = ({ data }: MessageEvent): unknown =>
    data?.type === 'unmountSessionListener' && farewells.push(data);
  window.addEventListener('message', hear);
  showScreen(listener());
  await expect.element(goOn).toBeVisible();

  const frame = document.createElement('iframe');
  frame.srcdoc = `<script>parent.postMessage('logoutSuccess', '*')</script>`;
  // Without `allow-same-origin` the frame has an opaque origin, so its message fails the
  // listener's comparison with the page's own.
  frame.setAttribute('sandbox', 'allow-scripts');
  const arrived = new Promise((resolve) => window.addEventListener('message', resolve));
  document.body.append(frame);
  await arrived;
  await expect.element(goOn).toBeVisible();

  window.postMessage('logoutSuccess');
  await expect.element(goOn).not.toBeInTheDocument();
  await expect.poll(() => farewells).toHaveLength(1);
  // The channel has been left by now, so this must not store a new pause.
  phone.send('client-user-active', { uuid: 'phone' });
  await new Promise((resolve) => setTimeout(resolve, 200));
  expect(localStorage.getItem('qlvShowOverlay')).toBeNull();
  // A paused device hasn't said that it is in use.
  expect(heard).toEqual([]);
  window.removeEventListener('message', hear);
  frame.remove();
});

test('the explanation offers further accounts, with a form only where they can be added', async () => {
  const reply = { body: { data: { userUserCreate: true } } };
  await company.reply('dbtable', 'user_permissions', reply);
  localStorage.setItem('qlvShowOverlay', '1');
  // Hides the channel's `name` within this test; `listener` still uses the outer one.
  const name = page.getByLabelText(/^Name/);
  const addUser = page.getByRole('button', { name: 'Add User' });
  // In this environment loading the user adapter fails, so the click brings a message and no form.
  setEnvironment(ENVIRONMENT_APP);
  showScreen(listener());
  await page.getByRole('button', { name: 'Why am I seeing this?' }).click();
  await addUser.click();
  await expect.element(page.getByText("Users can't be added in the app.")).toBeVisible();
  expect(name.elements()).toEqual([]);

  setEnvironment('network');
  await addUser.click();
  await name.fill('Ana');
  await page.getByLabelText(/^Email/).fill('ana@copperline.example');
  await page.getByLabelText(/^Username/).fill('ana');
  await page.getByLabelText(/^Password/).fill('hammer');
  await company.reply('', 'editDetails', { body: { success: 41 } });
  await page.getByRole('button', { name: 'Save' }).click();
  // The form goes away because saving closes the topmost drawer.
  await expect.element(name).not.toBeInTheDocument();
  expect(await company.requests('', 'editDetails')).toHaveLength(1);
  localStorage.clear();
});
