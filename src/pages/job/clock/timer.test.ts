/*
 * Plays a worker at the clock of job 40 through what is on the screen: taps by caption, presses of
 * the back button, and the texts that can be seen. Every test starts from a fresh device with the
 * job stored and its page open. The notes in `driveSession` tell which steps were taken and in
 * which order, since each step leaves one entry. The later tests turn the clock forward, leave the
 * page and come back, or look at what reaches the office and the client.
 */
import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import { close } from '../../../api/db/connection';
import { job } from '../../../api/db/job';
import { updateEx } from '../../../api/db/job/write-jobs';
import { quillavenResume } from '../../../core/life-cycle-chains';
import { myNS } from '../../../namespace';
import { activePage, openPopups, pages } from '../../../page-kit';
import { otherApps } from '../../../platform/other-apps';
import { backButtonRouter } from '../../../shell/back-button/back-button';
import { storeClientTables } from '../../../testing/client-tables';
import { sampleCompany, type TestCompany } from '../../../testing/company';
import { freshDevice } from '../../../testing/device';
import { jobeditPage } from '../jobeditPage';

let company: TestCompany;

/**
 * Only what is visible counts. The timer holds the buttons for the drive and for the break at
 * once, and `drawTimer` merely switches `data-view`, so without the filter both sets would turn up
 * in the lists.
 */
const shown = (selector: string): string[] =>
  [...document.querySelectorAll<HTMLElement>(selector)]
    .filter((element) => element.checkVisibility())
    .map(({ textContent }) => textContent?.replace(/\s+/g, ' ').trim() ?? '');
const captions = (): string[] => shown('.job-buttons > .button').slice(0, 2);
/**
 * The caption must match exactly, spaces included. When no visible button has it nothing happens,
 * and the test fails only at its next expectation.
 */
const tap = (caption: string): void => {
  const buttons = [...document.querySelectorAll<HTMLElement>('button')];
  buttons.find((button) => button.textContent === caption && button.checkVisibility())?.click();
};
const pressBack = (): void => backButtonRouter(new Event('backbutton'));
const notes = (): string[] => jobeditPage.driveSession.map(({ note }) => note);
/**
 * `job.load` answers `false` for a job that isn't there, which becomes `null` for the page.
 */
const open = async (): Promise<void> => jobeditPage.open((await job.load.promise(40)) || null);

beforeEach(async () => {
  await close();
  freshDevice();
  company = await sampleCompany();
  Object.assign(myNS.session, { companyID: 4120, userID: 31, countryCode: 'AU' });
  Object.assign(myNS.settings, { username: 'sam', password: 'spanner' });
  Object.assign(window, { jobeditPage, joblistPage: { open: vi.fn() } });
  vi.spyOn(otherApps, 'open').mockReset().mockReturnValue();
  // The markup in the address is there to show that the timer prints it as text. Contact 11 is
  // stored only by the test that texts the client.
  const fields = { title: 'Tap', assignedTo: 31, contactid: 11, location: '4 <b>Hill</b> Road' };
  await job.update.promise({ id: 40, deleted: 0, downloaded: 1, ...fields });
  await open();
});
afterAll(close);

test('buttons and timer show what the worker does', () => {
  expect(captions()).toEqual(['On Route', 'Start Job']);
  tap('On Route');
  expect(shown('.job-timer .title')).toEqual(['On Route']);
  expect(shown('.job-timer-address div > div')).toEqual(['4 <b>Hill</b> Road']);
  expect(shown('.job-timer .foot > button')).toEqual(['Pause', 'Arrived', 'Late', 'Cancel']);
  tap('Pause');
  expect(shown('.job-timer .title')).toEqual(['Break time']);
  expect(shown('.job-timer .foot > button')).toEqual(['Resume']);
  tap('Resume');
  tap('Arrived');
  expect(openPopups()).toEqual([]);
  expect(shown('.job-field')).toEqual([]);

  tap('Start Job');
  expect(captions()).toEqual(['PAUSE JOB', 'Save']);
  expect(shown('#jobedit_formlistparent h2')).toEqual(['Job Forms']);
  tap('PAUSE JOB');
  const reason = document.querySelector('textarea') as HTMLTextAreaElement;
  // `onPauseResume` trims the reason, so blanks count as none and the entry gets the step's own
  // note, 'Resumed.'.
  reason.value = '  ';
  tap('Resume');
  expect(captions()).toEqual(['PAUSE JOB', 'Save']);
  tap('Save');
  expect(captions()).toEqual(['On Route', 'Start Job']);
  expect(window.joblistPage?.open).toHaveBeenCalledOnce();
  expect(notes()).toEqual([
    'On route.',
    'Pause starts',
    'Job Resumed',
    'Arrived.',
    'Started',
    'Pause starts',
    'Resumed.',
    'Session ended.',
  ]);
});

// Both presses go through `leaveTimer`: the first finds a break and takes `resumeDrive`, the
// second finds a drive and takes `cancelDrive`.
test('a back press ends a break, and cancels a drive', () => {
  tap('On Route');
  tap('Pause');
  pressBack();
  expect(shown('.job-timer .title')).toEqual(['On Route']);
  pressBack();
  expect(openPopups()).toEqual([]);
  expect(activePage()?.name).toBe('jobedit');
  expect(notes()).toEqual(['On route.', 'Pause starts', 'Job Resumed', 'Cancelled']);
});

test('a phone that slept shows the whole drive, and a job that comes anew leaves it alone', async () => {
  tap('On Route');
  // From the tap to the figure nothing is awaited, so no tick of the interval can come between: it
  // must be the resume that draws the new time.
  const now = Date.now();
  vi.spyOn(Date, 'now').mockReturnValue(now + 3_725_000);
  quillavenResume();
  // 3,725 seconds are 1 hour, 2 minutes and 5 seconds. The 6 leaves room for a second that turns
  // over meanwhile.
  expect(shown('[data-figure="drive"]')[0]).toMatch(/^01:02 0[56]s$/);
  vi.mocked(Date.now).mockRestore();

  await updateEx(40, { jobNumber: 'J-7' });
  jobeditPage.OnJobSyncedCallback(new CustomEvent('', { detail: { id: 40 } }));
  await vi.waitFor(() => expect(document.body.textContent).toContain('J-7'));
  // One popup means that the new job data neither closed the timer nor opened a second one.
  expect(openPopups()).toHaveLength(1);
  tap('Cancel');
});

test('a drive goes on after the app was killed, work that was left does not', async () => {
  tap('On Route');
  tap('Pause');
  // Leaving the page stands in for the end of the app. `endClock` drops the kept clock only for
  // 'work', so the break is still on file when the job is opened again. As the test stays within
  // one page load, `timePassed` goes by the steady clock here and not by `passed`.
  pages.open('index', '<div class="page"></div>');
  expect(openPopups()).toEqual([]);
  await open();
  expect(shown('.job-timer .title')).toEqual(['Break time']);
  tap('Resume');
  tap('Arrived');
  tap('Start Job');
  // This time the activity is 'work', so the clock is forgotten and the job opens with nothing
  // running.
  pages.open('joblist', '<div class="page"></div>');
  await open();
  expect(captions()).toEqual(['On Route', 'Start Job']);
});

test('the office hears at once of work that begins on line', async () => {
  tap('Start Job');
  await vi.waitFor(async () =>
    expect(await company.requests('request', 'job')).toMatchObject([{ fields: { id: '40' } }]),
  );
  // The worker isn't held up by a waiting screen while the request goes out.
  expect(document.querySelector('.preloader')).toBeNull();
});

test('a client hears that the worker will be late', async () => {
  const mobile = { type: 'Work', datatype: 'Mobile', value: '0400 111 222', extra: '' };
  await storeClientTables({
    client: [],
    contact: [{ id: 11, clientID: 1, name: 'Ana', cacheData: JSON.stringify([mobile]) }],
  });
  myNS.settings.tradingName = 'Tap & <i>Co</i>';
  await open();
  tap('On Route');
  tap('Late');
  // `primaryContactPhone` is still empty, so the sheet has no 'Call', although the contact has a
  // mobile number.
  expect(shown('.choice')).toEqual(['SMS', 'Cancel']);
  tap('SMS');
  const field = (id: string) => document.getElementById(id) as HTMLInputElement | null;
  // The number is looked up after the tap, hence the polling. The country code 'AU' from the setup
  // turns the leading 0 into +61.
  await expect.poll(() => field('smspopupTo')?.value).toBe('+61 400 111 222');
  expect(field('smsMessage')?.innerHTML).toContain(
    'Expected arrival time is now <br><br>Best Regards<br>Tap &amp; &lt;i&gt;Co&lt;/i&gt;',
  );
  pressBack();

  // The sheet reads the number from `visit` each time it opens, so a value set on the page now is
  // enough to bring 'Call' back.
  jobeditPage.primaryContactPhone = '02 9000 1234';
  tap('Late');
  tap('Call');
  expect(otherApps.open).toHaveBeenCalledWith('tel:02 9000 1234');
  pressBack();
});
