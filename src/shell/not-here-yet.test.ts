/*
 * Holds the sync check of a new phone open while the server's answer is a 502, and reads the text
 * of an empty list before and after that answer is let go. The list is told once only; the second
 * text has to come through the events that tellIfNotHere listens for.
 */
import { afterAll, expect, test } from 'vitest';
import { close } from '../api/db/connection';
import { sync } from '../api/sync';
import { myNS } from '../namespace';
import { sampleCompany } from '../testing/company';
import { freshDevice } from '../testing/device';
import { tellIfNotHere } from './not-here-yet';

afterAll(close);

test.each([{ html: '<html><h1>502 Bad Gateway</h1></html>' }, { body: 'error code: 502' }])(
  'a new phone that a proxy turns away with %o says so, and tries again',
  async (answer) => {
    freshDevice();
    Object.assign(myNS.session, { companyID: 4120, userID: 31 });
    const company = await sampleCompany();
    await company.reply('sync', 'checkV2', { status: 502, ...answer, held: true });
    const checked = sync.init();
    const place = document.createElement('div');
    place.textContent = 'Nothing found';
    // The check must be under way first, or the text could be worked out while isChecking is still
    // false.
    await expect.poll(() => sync.isChecking).toBe(true);
    tellIfNotHere(place, 'forms', new AbortController().signal);
    await expect.poll(() => place.textContent).toBe('Please wait for sync to complete.');

    await company.release();
    await checked;
    await expect
      .poll(() => place.textContent)
      .toBe('Not on this phone yet. It comes as soon as the server can be reached.');
    expect(sync.isInterrupted).toBe(true);
  },
);
