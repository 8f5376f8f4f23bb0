/*
 * Checks how the store's copy and the shared record in `myNS` affect each other, and what the
 * store concludes from a session about rights and sign-in. The shared record is new for each test,
 * but the store lives on, so a test first copies or sets what it reads.
 */
import { beforeEach, expect, test } from 'vitest';
import { myNS } from '../../namespace';
import { defaultSession, defaultSettings, userFlagBits } from '../../records/shared-records';
import { useNSStore } from './useNSStore';

/**
 * Called anew for each look: a state that was fetched earlier doesn't show later changes.
 */
const store = useNSStore.getState;
const { PHONE_FORMS, PHONE_ACCOUNTS_EDITSETTINGS, PHONE_ACCOUNTS_INVOICES } = userFlagBits;

beforeEach(() => {
  Object.assign(myNS, { settings: defaultSettings(), session: defaultSession() });
});

test('a change made here reaches the shared record, one made there waits for the next copy', () => {
  store().setSettingsFromNS();
  store().updateSetting('photoQuality', 45);
  store().updateSetting('timeFormat', 24, false);
  expect(myNS.settings).toMatchObject({ photoQuality: 45, timeFormat: 12 });
  expect(store().settings).toMatchObject({ photoQuality: 45, timeFormat: 24 });

  // A nested value shows that the copy is deep; a shallow one would change along with the record.
  myNS.settings.calendarSettings.defaultView = 'week';
  expect(store().settings.calendarSettings.defaultView).toBeUndefined();
  store().setSettingsFromNS();
  expect(store().settings.calendarSettings.defaultView).toBe('week');
});

// In the last case the session holds one of the two bits asked for, which isn't enough: all of
// them are needed.
test.each([
  ['an administrator', { flags: 1, crmFlags: 0 }, PHONE_FORMS, true],
  ['the right', { flags: 2, crmFlags: 0x4000 }, PHONE_ACCOUNTS_EDITSETTINGS, true],
  ['another right', { flags: 2, crmFlags: 0x4000 }, PHONE_FORMS, false],
  [
    'one right of two',
    { flags: 0, crmFlags: 0x4000 },
    PHONE_ACCOUNTS_EDITSETTINGS + PHONE_ACCOUNTS_INVOICES,
    false,
  ],
])('with %s: %o, %i', (_, session, flag, allowed) => {
  store().setSession({ ...defaultSession(), ...session });
  expect(store().hasFlag(flag)).toBe(allowed);
  // What a company hasn't bought, its administrator can't use either.
  expect(store().hasCompanyFlag(flag)).toBe(false);
});

test('nobody is signed in before the first sign-in and after a log-out', () => {
  const signedIn = [0, 31, ''].map((userID) => {
    // `userID && 4120` leaves the company empty too when there is no user.
    Object.assign(myNS.session, { userID, companyID: userID && 4120 });
    store().setSessionFromNS();
    return store().isLoggedIn();
  });
  expect(signedIn).toEqual([false, true, false]);
});
