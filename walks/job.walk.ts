/*
 * Takes two jobs from their start to the office, with the signal gone for most of the work. The
 * first is driven to, loses the phone's power on the way and goes on off line; the second is
 * written on the phone itself. Both are completed without a signal first, which has to be refused
 * and aborted, and then again with one. The first test also reads the server's record of requests,
 * to compare the worker's hours with what was tapped.
 */
import type { Page } from 'playwright';
import { expect, onTestFinished, test } from 'vitest';
import { pageAddress, phoneWithPage, serverAddress } from './own-page';
import { greeting, signIn, tap, workOffLine } from './phone';

async function openJob(page: Page): Promise<void> {
  await tap(page, /Jobs$/);
  await page.getByText('Leaking hot water unit').click();
  await page.locator('.job-complete').waitFor();
}

/**
 * The box is measured from the edge of the window, so the pad has to be scrolled into view before
 * it is read. The stroke needs points in between to be a line: with the pad at 20, 300 it runs
 * from 80, 360 to 180, 400 in five moves of 20 across and 8 down.
 */
async function sign(page: Page): Promise<void> {
  const pad = page.locator('.signature-init');
  await pad.scrollIntoViewIfNeeded();
  const { x = 0, y = 0 } = (await pad.boundingBox()) ?? {};
  await page.mouse.move(x + 60, y + 60);
  await page.mouse.down();
  await page.mouse.move(x + 160, y + 100, { steps: 5 });
  await page.mouse.up();
}

/**
 * Waiting for the job's own button means that the next tap meets the job and not the form that is
 * closing.
 */
async function finishForm(page: Page): Promise<void> {
  await page.locator('#form-submit-button').click();
  await page.locator('.job-complete').waitFor();
}

const attach = (page: Page, label: string, form: string): Promise<unknown> =>
  page.getByLabel(label).selectOption({ label: form });

/** What the office has heard of the worker's time, in order. */
async function hoursAtOffice(): Promise<Record<string, string>[]> {
  const query = 'company-server/~/requests?type=sync&post=timeData';
  const requests: { fields: { payload: string } }[] = await (
    await fetch(serverAddress + query)
  ).json();
  // A payload is JSON within a form field, and its `geoHistory` holds the rows by key. The keys
  // are dropped and the rows strung together in the order of the requests: one with two rows and
  // one with a single row give three.
  const rows = requests.map(({ fields }) => JSON.parse(fields.payload).geoHistory);
  return rows.flatMap((sent: Record<string, Record<string, string>>) => Object.values(sent));
}

test('a job is driven to through a dead battery, done without a signal and completed', async () => {
  const phone = await phoneWithPage();
  onTestFinished(() => phone.close());
  // Permission and place belong to a browser context. That is why this reads `phone.page` anew at
  // each call, and is called again once the power has gone.
  const locate = async (): Promise<void> => {
    await phone.page.context().grantPermissions(['geolocation']);
    await phone.page.context().setGeolocation({ latitude: -33.86, longitude: 151.18 });
  };
  await locate();
  await signIn(phone.page, pageAddress);
  await phone.page.getByRole('button', { name: /^\d+ Jobs$/ }).waitFor();
  await tap(phone.page, /Jobs$/);
  // "Yes" tells that the forms of the job are on the phone. Without that wait the signal could go
  // before they are, and the safety check could not be opened later.
  await phone.page.locator('.job-row', { hasText: 'Leaking' }).getByText('Yes').waitFor();
  await phone.page.getByText('Leaking hot water unit').click();
  await tap(phone.page, 'On Route');
  // Two seconds on the timer show that the drive is under way before the power goes.
  await phone.page.locator('.job-timer', { hasText: '02s' }).waitFor();
  await phone.losePower();
  await locate();

  // The page is taken from the phone only now, because the one used before the power went is gone.
  const { page } = phone;
  await phone.setOffline(true);
  await page.goto(pageAddress);
  await workOffLine(page);
  await openJob(page);
  // Nobody taps "On Route" again: the dialog has to come back from what the phone kept.
  await page.getByRole('dialog', { name: 'On Route' }).waitFor();
  await tap(page, 'Pause');
  await page.getByPlaceholder('Reason for pause').fill('Petrol');
  await tap(page, 'Resume');
  await tap(page, 'Arrived');
  await tap(page, 'Start Job');
  await tap(page, /^Site safety check/);
  await sign(page);
  await finishForm(page);
  await tap(page, /^Job report/);
  await page.getByLabel('Work done').fill('New valve.');
  await finishForm(page);
  const complete = page.locator('.job-complete button');
  await complete.click();
  await page.getByText(/the job "Leaking hot water unit" is not completed/).waitFor();
  await tap(page, 'OK');
  // The refusal leaves the upload waiting, and the same button now ends it. Clicking before it
  // reads "ABORT" would not test that.
  await expect.poll(() => complete.textContent()).toBe('ABORT');
  await complete.click();
  await page.getByText('Aborted upload.').waitFor();
  await tap(page, 'OK');

  await phone.setOffline(false);
  await page.goto(pageAddress);
  await greeting(page);
  await openJob(page);
  await complete.click();
  await page.getByText('Job submission successful.').waitFor();
  await tap(page, 'OK');
  await greeting(page);

  const told = async (): Promise<string[]> => (await hoursAtOffice()).map(({ note = '' }) => note);
  // The hours reach the office some time after the screen says that all went well. Once the
  // closing note is there, the notes of the drive can be compared without polling.
  await expect.poll(told).toContain('Job Closed.');
  const drive = ['On route.', 'Pause starts', 'Petrol', 'Arrived.'];
  // Filtering keeps order and repeats, so a pause sent twice fails here just as a missing one
  // does: "Petrol", "Petrol" is not "Petrol".
  expect((await told()).filter((note) => drive.includes(note))).toEqual(drive);
  const arrival = (await hoursAtOffice()).find(({ note }) => note === 'Arrived.');
  expect(arrival).toMatchObject({ endLat: '-33.86', endLng: '151.18' });
  // The browser itself reports each request that fails off line. Those messages are expected here,
  // while any other problem still fails the test.
  const withoutSignal = 'Failed to load resource: net::ERR_INTERNET_DISCONNECTED';
  expect(phone.problems.filter((problem) => problem !== withoutSignal)).toEqual([]);
});

test('a job that was written on the phone is done without a signal, with all of its forms, and read later', async () => {
  const phone = await phoneWithPage();
  onTestFinished(() => phone.close());
  const { page } = phone;
  await signIn(page, pageAddress);
  await tap(page, /Jobs$/);
  await tap(page, 'New job');
  await page.getByLabel('Job Title:').fill('Blocked drain');
  await attach(page, 'Select form to add to job', 'Job report');
  await attach(page, 'Select Safety form to add to job', 'Site safety check');
  await tap(page, 'Save');
  const job = page.locator('.job-row', { hasText: 'Blocked drain' });
  await job.waitFor();
  // The signal goes before the row says "Yes", so the new job has to get ready with what the phone
  // already holds.
  await phone.setOffline(true);
  await job.getByText('Yes').waitFor();
  await job.click();
  await tap(page, 'Start Job');
  await tap(page, /^Site safety check/);
  await sign(page);
  await finishForm(page);
  await tap(page, /^Job report/);
  await page.getByLabel('Work done').fill('Roots cut.');
  await finishForm(page);
  await page.locator('.job-complete button').click();
  await page.getByText(/the job "Blocked drain" is not completed/).waitFor();
  await tap(page, 'OK');

  await phone.setOffline(false);
  // The page isn't loaded again here, unlike in the test above: the waiting upload is aborted with
  // the signal back, and a fresh one is started.
  await tap(page, 'ABORT');
  await tap(page, 'OK');
  await page.locator('.job-complete button').click();
  await page.getByText('Job submission successful.').waitFor();
  await tap(page, 'OK');
  await greeting(page);

  await tap(page, /Jobs$/);
  await tap(page, 'Completed');
  await page.locator('.joblist-search-completed input').fill('Blocked drain');
  await page.locator('.job-completed', { hasText: 'Blocked drain' }).click();
  await tap(page, /^Job report/);
  await page.getByText('This job is completed. Its forms can only be read.').waitFor();
  const done = page.getByLabel('Work done');
  // The field can be on the screen before its answer is in it, so the value is polled. Whether it
  // can be edited is asked only after that.
  await expect.poll(() => done.inputValue()).toBe('Roots cut.');
  expect(await done.isEditable()).toBe(false);
});
