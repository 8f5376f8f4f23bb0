import { afterEach, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { myNS } from '../namespace';
import { defaultSettings } from '../records/shared-records';
import { freshDevice } from '../testing/device';
import { api } from '.';
import { config } from './db/config';
import { settingsLoad, settingsSave, useManagedPassword } from './settings';

const saved = (): Promise<void> => new Promise(settingsSave);

/** The settings as the next start finds them. */
async function restart(): Promise<void> {
  myNS.settings = defaultSettings();
  await settingsLoad();
}

beforeAll(() => {
  freshDevice();
});
beforeEach(async () => {
  await api.db.destroy.promise();
  myNS.settings = defaultSettings();
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

it('keeps the defaults on a fresh device', async () => {
  await settingsLoad();
  expect(myNS.settings).toEqual(defaultSettings());
});

it('finds its settings again after a restart, most of them as text', async () => {
  const calendarSettings = { days: [1, 2], defaultView: 'week' };
  Object.assign(myNS.settings, {
    ssoLogin: true,
    remember: false,
    autoSignOn: 0,
    showTaxiInAll: 1,
    satellite: 1,
    timezoneValue: 'Australia/Perth',
    password: 'kept',
    securityKey: '2468',
    calendarSettings,
  });
  await saved();
  await restart();
  expect(myNS.settings).toMatchObject({
    ssoLogin: true,
    remember: false,
    autoSignOn: 0,
    showTaxiInAll: '1',
    satellite: 1,
    timezoneValue: 'Australia/Perth',
    password: 'kept',
    securityKey: '2468',
    calendarSettings,
    photoQuality: '70',
    limitRepeatables: 1,
  });
});

it('answers every one of three quick saves and stores the last state', async () => {
  const answers = ['Perth', 'Hobart', 'Darwin'].map((city) => {
    myNS.settings.timezoneValue = `Australia/${city}`;
    return saved();
  });
  await Promise.all(answers);
  await restart();
  expect(myNS.settings.timezoneValue).toBe('Australia/Darwin');
});

it('never stores a password from device management', async () => {
  myNS.settings.password = 'typed';
  await saved();
  useManagedPassword('managed');
  myNS.settings.company = 'copperline';
  await saved();
  await restart();
  expect(myNS.settings).toMatchObject({ company: 'copperline', password: 'typed' });
});

it.each([
  ['rises when the data was brought up to date', true, 375],
  ['stays when that failed, so that the next start tries again', false, '366'],
])('the stored version %s', async (_, succeeds, version) => {
  await config.save.promise({ version: '366' });
  const update = vi.spyOn(api.db.update, 'promise').mockResolvedValue(succeeds);
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  await settingsLoad();
  expect(update).toHaveBeenCalledWith(366);
  expect(myNS.settings.version).toBe(version);

  await vi.advanceTimersByTimeAsync(3000);
  vi.useRealTimers();
  expect((await config.load.promise()).version).toBe(String(version));
});
