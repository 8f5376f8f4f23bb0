/*
 * Opens the sign-in page before start-up has run and checks that the form stays away until then.
 * The fields have to show the company and username that were saved in the device's database
 * beforehand.
 */
import { expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { api } from '../../api';
import { namedGlobals } from '../../named-globals';
import { myNS, quillaven } from '../../namespace';
import { indexPage } from '../../pages/sign-in/indexPage';
import { defaultSettings } from '../../records/shared-records';
import { quillavenInit } from '../../shell/start/start-up';
import { freshDevice } from '../../testing/device';

test('the form that the page mounts first waits for the one that knows the settings', async () => {
  freshDevice();
  Object.assign(quillaven, { api });
  Object.assign(window, namedGlobals);
  const stored = { ...defaultSettings(), company: 'copperline', username: 'sam' };
  await api.db.config.save.promise(stored);

  indexPage.open();
  const slot = document.getElementById('sign-in-screen');
  await vi.waitFor(() => expect(slot?.hasChildNodes()).toBe(true));
  // The wait above has to come first, since an empty slot has no form either and would pass this
  // check before anything was mounted.
  expect(slot?.querySelector('form')).toBeNull();

  myNS.settings = defaultSettings();
  await quillavenInit();
  await expect.element(page.getByLabelText('Company')).toHaveValue('copperline');
  await expect.element(page.getByLabelText('Username')).toHaveValue('sam');
});
