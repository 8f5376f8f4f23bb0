/*
 * Drives the diary's calendar page in a browser and checks two ends: what the calendar in the
 * iframe draws, and which requests reach the sample company. Replies are set up on the company
 * before the page asks for them, and can be held back or lost to play a slow or broken line. Tests
 * about moving a job mostly call `calendarPage.network` directly with a made-up event and an
 * `undo` to watch. Session, settings and company are set up again before each test, since the
 * tests change them.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { close } from '../../api/db/connection';
import { date } from '../../core/dates';
import { readTime } from '../../core/read-time';
import { myNS, quillavenState } from '../../namespace';
import { leftPanel, openPopup, openPopups } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { userFlagBits } from '../../records/shared-records';
import { allHeard } from '../../testing/all-heard';
import { sampleCompany, type TestCompany } from '../../testing/company';
import { freshDevice } from '../../testing/device';
import { pick } from '../../testing/pick';
import { calendarPage } from './calendarPage';
import type { CalendarEvent } from './protocol';

const { PHONE_CALENDAR_EDIT_OWN: EDIT_OWN, PHONE_CALENDAR_EDIT_ALL: EDIT_ALL } = userFlagBits;
/**
 * In seconds, for a day on which the clocks do not change.
 */
const DAY = 86_400;
/** Monday 15 March 2027, 00:00 in Sydney. */
const MONDAY = Date.parse('2027-03-14T13:00Z') / 1000;

let company: TestCompany;
const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();

beforeAll(() => {
  freshDevice();
  Object.assign(window, { myNS, calendarPage });
});
beforeEach(async () => {
  for (const popup of openPopups()) popup.close();
  Object.assign(myNS.session, { companyID: 4120, userID: 31, flags: 1, crmFlags: 0 });
  Object.assign(myNS.settings, { username: 'sam', password: 'spanner', calendarSettings: {} });
  quillavenState.offlineMode = false;
  company = await sampleCompany();
  // Forgets the calls so far but keeps the mocked result, so each test counts its own alerts.
  vi.clearAllMocks();
});
afterAll(close);

/**
 * Gives the fields of all such requests since the test began, in the order sent. Counts therefore
 * only grow within a test, and a further read shows as a higher number.
 */
const asked = async (post: string): Promise<Record<string, unknown>[]> =>
  (await company.requests('scheduler', post)).map(({ fields }) => fields);

const frame = (): HTMLIFrameElement => document.querySelector('#iframe-cal') as HTMLIFrameElement;
/**
 * Looks into the frame anew at each call. While the frame has no document the result is an empty
 * list, so a poll can begin before the calendar is there.
 */
const inCalendar = (selector: string): HTMLElement[] => [
  ...(frame().contentDocument?.querySelectorAll<HTMLElement>(selector) ?? []),
];
const label = (): string => document.querySelector('.calendar-month')?.textContent ?? '';
const tap = (selector: string): void => document.querySelector<HTMLElement>(selector)?.click();

/** Of the company's day. */
const noon = (): number => Number(readTime(`${date('Y-m-d')} 12:00`));
const job = { id: 7, title: 'Tap', billingName: 'Acme', location: '', assignedTo: 31, status: 2 };

test('a month shows jobs and recurring ones in the company time, and moves to a picked date', async () => {
  myNS.settings.calendarSettings = { defaultView: 'month' };

  await calendarPage.open();
  // The month of today has to have asked first; otherwise it would use up the replies that are
  // meant for March 2027.
  await expect.poll(() => asked('getMaintenanceJobs')).toHaveLength(1);
  const nine = MONDAY + 9 * 3600;
  const jobs = [{ ...job, dueDate: nine, duration: 5400, maintenanceID: 0 }];
  await company.reply('scheduler', 'getJobs', { body: { jobs } });
  const series = { ...job, id: 8, title: 'Check', nextDate: nine, duration: 3600 };
  Object.assign(series, { intervalType: '1', intervalAmount: 1, endType: 0, endAmount: 1 });
  const reply = { jobs: { 8: series }, skips: [] };
  await company.reply('scheduler', 'getMaintenanceJobs', { body: reply });
  pick(document.querySelector('.calendar-month'), '2027-03-15');
  await expect.poll(label).toBe('March');
  await vi.waitFor(() => {
    const days = inCalendar('.fc-event').map((event) => [
      event.closest<HTMLElement>('[data-date]')?.dataset.date,
      event.querySelector('.event-time')?.textContent,
      event.querySelector('.event-name')?.textContent,
    ]);
    // The end comes from the length: 5400 seconds after 9:00 is 10:30, 3600 seconds after it is
    // 10:00.
    expect(days).toEqual([
      ['2027-03-15', '9a\u00a0- 10:30a', 'Tap'],
      ['2027-03-15', '9a\u00a0- 10a', 'Check'],
    ]);
  });
  // The first request was for the month shown on opening, the second is for March. Midnight in
  // Sydney is 13:00Z in summer time and 14:00Z after it, hence the two different hours.
  const [, wanted] = await asked('getJobs');
  // From 28 days before Monday 1 March to a day after Sunday 4 April, when the clocks have changed.
  expect(wanted).toMatchObject({
    fromDate: String(Date.parse('2027-01-31T13:00Z') / 1000),
    toDate: String(Date.parse('2027-04-05T14:00Z') / 1000),
    userIDs: { '-1': '-1', 31: '31' },
  });
});

test('a crowded month draws what fits into its days, and lists the rest of a day in order', async () => {
  myNS.settings.calendarSettings = { defaultView: 'month' };
  const jobsToday = async (count: number): Promise<void> => {
    // The jobs are due one second apart from noon on, which fixes their order: of 150, "Job 149"
    // is the last.
    const jobs = Array.from({ length: count }, (_none, place) => ({
      ...job,
      id: place + 1,
      title: `Job ${place}`,
      maintenanceID: 0,
      dueDate: noon() + place,
      duration: 3600,
    }));
    // These replies serve one read of the calendar, so this has to be called again before each
    // further one.
    await company.reply('scheduler', 'getMaintenanceJobs', { body: { jobs: {}, skips: [] } });
    await company.reply('scheduler', 'getJobs', { body: { jobs } });
  };
  const names = (place: string): (string | null)[] =>
    inCalendar(`${place} .event-name`).map(({ textContent }) => textContent);
  const more = (): string | undefined => inCalendar('.fc-daygrid-more-link')[0]?.textContent ?? '';

  await jobsToday(8);
  await calendarPage.open();
  // One to seven hidden jobs out of eight means that at least one is drawn and at least one is
  // not.
  await expect.poll(more).toMatch(/^\+[1-7]$/);
  // Jobs that do not fit stay in the document with hidden visibility, so counting elements alone
  // would count them too.
  const inSight = (): number =>
    inCalendar('.fc-daygrid-event-harness').filter(({ style }) => style.visibility !== 'hidden')
      .length;
  expect(inSight() + Number(more())).toBe(8);
  // A phone that is turned has room for more.
  for (const element of [frame(), ...inCalendar('#calendar')]) {
    element.style.cssText = 'flex: none; height: 3000px';
  }
  await expect.poll(inSight).toBe(8);
  // The height set by hand makes room for all eight. After `onResize` some are hidden again, and
  // the number in the link has to match the new room.
  calendarPage.onResize();
  await expect.poll(inSight).toBeLessThan(8);
  expect(inSight() + Number(more())).toBe(8);
  inCalendar('.fc-daygrid-more-link')[0]?.click();
  await expect.poll(() => names('.fc-popover')).toHaveLength(8);
  expect(inCalendar('.fc-popover-title')[0]?.textContent).toMatch(/^\w+day \d+ \w+$/);

  await jobsToday(150);
  calendarPage.init();
  // Large numbers are cut short: beyond nine, the link no longer gives the exact count.
  await expect.poll(more).toBe('9+');
  // Of 150 jobs fewer than 60 may be put into the month at all, hidden ones included, which keeps
  // a crowded month quick to draw.
  expect(names('.fc-daygrid').length).toBeLessThan(60);
  await jobsToday(150);
  // With this many jobs the link leads to a list rather than the small popover that served for
  // eight. The list reads the jobs again: opening, `init` and this tap make the three requests
  // counted below.
  inCalendar('.fc-daygrid-more-link')[0]?.click();
  await expect.poll(() => names('.fc-list')).toHaveLength(150);
  expect(names('.fc-list').slice(-1)).toEqual(['Job 149']);
  // Whoever looks at a part of what is on show gets it as it is by now.
  await expect.poll(() => asked('getJobs')).toHaveLength(3);
});

test('the list of a week has today in sight, also behind days full of jobs', async () => {
  // Twelve jobs a day on 13 days, from six days before today (place 0) to six days after it (place
  // 155). Whatever weekday today is, the days of its week before it are full.
  const jobs = Array.from({ length: 13 * 12 }, (_none, place) => ({
    ...job,
    id: place + 1,
    maintenanceID: 0,
    duration: 3600,
    dueDate: noon() + (Math.floor(place / 12) - 6) * DAY,
  }));
  await company.reply('scheduler', 'getJobs', { body: { jobs } });
  await calendarPage.open();
  await vi.waitFor(() => {
    const [today] = inCalendar('.fc-list-day.fc-day-today');
    // A heading that is not drawn yet counts as -1, which fails the next check, so the wait goes
    // on.
    const top = today?.getBoundingClientRect().top ?? -1;
    expect(top).toBeGreaterThan(0);
    // Positions inside the frame are measured from the frame's own top edge, so its height is the
    // limit.
    expect(top).toBeLessThan(frame().clientHeight);
  });
});

test('a job in the list of a week keeps its place in focus, and opens with the keys too', async () => {
  const jobs = [{ ...job, dueDate: noon(), duration: 3600, maintenanceID: 0 }];
  await company.reply('scheduler', 'getJobs', { body: { jobs } });
  await calendarPage.open();
  const row = (): HTMLElement | undefined =>
    inCalendar('.fc-list-event').find(({ textContent }) => textContent?.includes('Tap'));
  // A tab index of 0 puts the row within reach of the Tab key.
  await expect.poll(() => row()?.tabIndex).toBe(0);
  const columns = (): number[] =>
    inCalendar('.fc-list-event > td').map(({ clientWidth }) => clientWidth);
  // The widths are taken before the focus, to show that focusing a row does not shift its columns.
  const before = columns();
  // A tap gives it the focus too, and has to find it where it was.
  row()?.focus();
  expect(columns()).toEqual(before);
  openPopup('<div class="popup"></div>').close();
  // A popup takes the focus; once closed, it has to give it back to the row, even though that lies
  // in the frame's document.
  expect(frame().contentDocument?.activeElement).toBe(row());
  row()?.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
  // Opening a job asks for that one job, with `getJob` rather than `getJobs`.
  await expect.poll(() => asked('getJob')).toHaveLength(1);
});

test('the list of a week says that there are no jobs only once it knows', async () => {
  // The sentence may be in the document yet hidden by its visibility, which `checkVisibility`
  // counts only with this option. The result is undefined while there is no such element, so the
  // checks for false need it to be there.
  const saysNone = (): boolean | undefined =>
    inCalendar('.fc-list-empty-cushion')[0]?.checkVisibility({ visibilityProperty: true });
  const none = { jobs: {}, skips: [] };
  await company.reply('scheduler', 'getMaintenanceJobs', { body: none });
  // The answer is held back, so the calendar stays in the state of not knowing until `release`.
  await company.reply('scheduler', 'getJobs', { body: none, held: true });
  await calendarPage.open();
  await expect.poll(() => asked('getJobs')).toHaveLength(1);
  await expect.poll(saysNone).toBe(false);
  await company.release();
  await expect.poll(saysNone).toBe(true);

  await company.reply('scheduler', 'getMaintenanceJobs', { body: none });
  await company.reply('scheduler', 'getJobs', { error: 'Closed for today.' });
  inCalendar('.fc-next-button')[0]?.click();
  await vi.waitFor(() => expect(alert).toHaveBeenCalled());
  await allHeard();
  // A refused read tells nothing about the week, so the calendar must not claim that it is empty.
  expect(saysNone()).toBe(false);
});

test('jobs are in the calendar also when the server refuses the recurring ones', async () => {
  const jobs = [{ ...job, dueDate: noon(), duration: 3600, maintenanceID: 0 }];
  await company.reply('scheduler', 'getMaintenanceJobs', { error: 'Closed for today.' });
  await company.reply('scheduler', 'getJobs', { body: { jobs } });
  await calendarPage.open();
  await vi.waitFor(() => expect(inCalendar('.event-name')[0]?.textContent).toBe('Tap'), 5000);
  // The jobs are drawn all the same, and people hear of the refusal once.
  expect(alert).toHaveBeenCalledExactlyOnceWith('Closed for today.');
});

test('settings reach the calendar and stay for the next opening', async () => {
  await calendarPage.open();
  // With empty settings the calendar begins with the list of a week and steps of 15 minutes.
  await expect.poll(() => inCalendar('.fc-listWeek-view')).toHaveLength(1);
  expect(document.querySelector('.calendar-views [aria-pressed="true"]')?.textContent).toBe('List');
  expect(document.querySelector('.calendar-intervals [aria-pressed="true"]')?.textContent).toBe(
    '15m',
  );

  tap('[data-view=agendaWeek]');
  tap('[data-interval="01:00:00"]');
  // Saturday (6) and Sunday (0) are shown at first, so a tap on each hides it.
  for (const day of [6, 0]) tap(`.calendar-days [value="${day}"]`);
  // A date without a time is read as midnight UTC, so the UTC weekday is right in whatever time
  // zone the browser runs.
  const headings = (): unknown[] =>
    inCalendar('.fc-col-header-cell').map(({ dataset }) => new Date(`${dataset.date}`).getUTCDay());
  await expect.poll(headings).toEqual([1, 2, 3, 4, 5]);
  // One lane for each hour of the day, as the interval is now an hour.
  expect(inCalendar('.fc-timegrid-slot-lane')).toHaveLength(24);
  expect(label()).toMatch(/^\d\d \w+ - \d\d \w+$/);
  const { userFilter, ...settings } = myNS.settings.calendarSettings;
  // `days` holds the hidden days, not the shown ones. Saturday comes before Sunday, also when
  // Sunday was hidden first, as the test on leaving the diary shows.
  expect(settings).toEqual({ defaultView: 'agendaWeek', timeInterval: '01:00:00', days: [6, 0] });
  expect(userFilter).toEqual({ '-1': -1, 31: 31 });

  // Draws the calendar anew, which now has to take the five days from the settings.
  calendarPage.init();
  await expect.poll(headings).toEqual([1, 2, 3, 4, 5]);
  // No day at all can't be drawn.
  for (const day of [1, 2, 3, 4, 5]) tap(`.calendar-days [value="${day}"]`);
  // With the other five hidden too, all seven are, and the calendar then shows the whole week.
  await expect.poll(() => headings().length).toBe(7);
});

test('days that people hide on their way out of the diary stay hidden', async () => {
  myNS.settings.calendarSettings = { days: [0] };
  await calendarPage.open();
  tap('.calendar-days [value="6"]');
  // Empties the panel with the day boxes right after the tap, so the choice must not depend on the
  // boxes still being there later.
  leftPanel.fill('');
  await expect.poll(() => myNS.settings.calendarSettings.days).toEqual([6, 0]);
});

test('people choose whose jobs they see, as far as they may see them', async () => {
  // The stored filter names worker 32 as well, but with `flags` at 0 only the own jobs may be
  // asked for.
  myNS.settings.calendarSettings = { userFilter: { 31: 31, 32: 32 } };
  myNS.session.flags = 0;
  await calendarPage.open();
  const choices = (): string[] =>
    [...document.querySelectorAll('.generic-popup label')].map(({ textContent }) =>
      `${textContent}`.trim(),
    );
  await expect.poll(() => asked('getJobs')).toMatchObject([{ userIDs: { 31: '31' } }]);
  tap('.calendar-users');
  // Without the right to see others, the choice is the two general entries and the user alone.
  expect(choices()).toEqual(['Unassigned', 'Queued', 'Sam Okafor (sam)']);
  openPopups()[0]?.close();

  myNS.session.flags = 1;
  tap('.calendar-users');
  const search = document.querySelector('.generic-popup [type=search]') as HTMLInputElement;
  search.value = 'MIA';
  search.dispatchEvent(new Event('input', { bubbles: true }));
  // The search ignores case and narrows only the workers; the two general entries stay.
  expect(choices()).toEqual(['Unassigned', 'Queued', 'Mia Lindqvist (mia)']);
  // The tap adds worker 32, so the stored choice of 32 was left out of the selection while it was
  // not allowed.
  tap('.generic-popup [value="32"]');
  const chosen = { 31: '31', 32: '32' };
  // Earlier requests had other filters, so only the latest one counts. Ids arrive as strings in a
  // request, while the settings keep them as numbers.
  await expect.poll(async () => (await asked('getJobs')).at(-1)?.userIDs).toEqual(chosen);
  expect(myNS.settings.calendarSettings.userFilter).toEqual({ 31: 31, 32: 32 });
});

test("another worker's diary begins with the own jobs; without a signal it is the list of a day", async () => {
  myNS.settings.calendarSettings = { userFilter: { '-1': -1, 31: 31 } };
  Object.assign(myNS.session, { userID: 32, flags: 0 });
  const openDay = vi.fn();
  // Stands in for the page of a single day, to see that the calendar hands over to it when
  // offline.
  Object.assign(window, { diarydashboardPage: { open: openDay } });
  quillavenState.offlineMode = true;
  await calendarPage.open();
  // The filter was stored by worker 31. The unassigned key of it is kept, 31 is dropped, and the
  // new user 32 is put in.
  expect(calendarPage.userFilterSelected).toEqual({ '-1': -1, 32: 32 });
  expect(openDay).toHaveBeenCalledOnce();
});

/**
 * An event as it is after a move: `start` and `end` are already the new ones, 11:00 to 12:00, and
 * the seconds it moved by are passed beside it. The changes are spread last, so they can also set
 * a field to undefined.
 */
const event = (changes: Partial<CalendarEvent> = {}): CalendarEvent => ({
  id: '7',
  eventType: 'job',
  jobid: 7,
  assignedTo: 31,
  isMaintenance: false,
  title: 'Tap',
  start: new Date((MONDAY + 11 * 3600) * 1000),
  end: new Date((MONDAY + 12 * 3600) * 1000),
  ...changes,
});

// Each row gives the user's rights, the changes to the event and whether the move is allowed. The
// right to edit all does not cover the own jobs, which need their own bit; queued jobs, assigned
// to -1, fall under the right to all.
test.each([
  ['own jobs', EDIT_OWN, {}, true],
  ["another one's job", EDIT_OWN, { assignedTo: 5 }, false],
  ['own jobs with the right to all others', EDIT_ALL, {}, false],
  ['queued jobs', EDIT_ALL, { assignedTo: -1 }, true],
  ['a recurring job', EDIT_OWN, { eventType: 'maintenance' } as const, true],
  ['a recurring job', 0, { eventType: 'maintenance' } as const, false],
])('who may move %s', async (_what, crmFlags, changes, isAllowed) => {
  Object.assign(myNS.session, { flags: 0, crmFlags });
  const undo = vi.fn();
  calendarPage.network.dropJob(event(changes), 0, undo);
  expect(alert).toHaveBeenCalledTimes(isAllowed ? 0 : 1);
  // A recurring job that may be moved is not sent at once, because people are first asked which
  // events they mean.
  const isSent = isAllowed && !('eventType' in changes);
  await expect.poll(() => asked('updateJob')).toHaveLength(isSent ? 1 : 0);
  if (!isAllowed) expect(undo).toHaveBeenCalledOnce();
});

/**
 * Taps the entry whose text matches exactly. If there is none, nothing happens, and the check on
 * the request fails instead.
 */
const choose = (text: string): void =>
  [...document.querySelectorAll<HTMLElement>('.action-sheet .choice')]
    .find(({ textContent }) => textContent === text)
    ?.click();

test('a moved job stays where it is put, unless the server refuses', async () => {
  await calendarPage.open();
  // The first read has to be counted before any move, so that later counts tell whether a move
  // caused another.
  await expect.poll(() => asked('getJobs')).toHaveLength(1);
  const undo = vi.fn();
  await company.reply('scheduler', 'updateJob', { body: {} });
  calendarPage.network.dropJob(event(), 7200, undo);
  const payload = { dueDate: String(MONDAY + 11 * 3600), duration: '3600' };
  await expect.poll(() => asked('updateJob')).toMatchObject([{ id: '7', jobType: 'job', payload }]);
  // A move that the server accepts is neither undone nor followed by a read: no calls of `undo`,
  // and still the one `getJobs`.
  expect([undo.mock.calls, await asked('getJobs')]).toMatchObject([[], [{}]]);

  await company.reply('scheduler', 'updateJob', { error: 'Locked.' });
  calendarPage.network.resizeJob(event({ end: null }), 7200, undo, true);
  await vi.waitFor(() => expect(alert).toHaveBeenCalledExactlyOnceWith('Locked.', 'Error'));
  // A refusal is answered by reading the jobs again, which brings back the server's place without
  // `undo`.
  await expect.poll(() => asked('getJobs')).toHaveLength(2);
  // An event without an end is sent with the length of a whole day, 86400 seconds.
  expect((await asked('updateJob'))[1]?.payload).toMatchObject({ duration: String(DAY) });
  expect(undo).not.toHaveBeenCalled();

  quillavenState.offlineMode = true;
  calendarPage.network.dropJob(event(), 7200, undo);
  await vi.waitFor(() => expect(undo).toHaveBeenCalledOnce());

  quillavenState.offlineMode = false;
  // All five attempts have to be lost; with fewer, a later one would get through and nothing would
  // be undone.
  for (let sent = 0; sent < 5; sent += 1) {
    await company.reply('scheduler', 'updateJob', { lost: true });
  }
  calendarPage.network.dropJob(event(), 7200, undo);
  // The count includes the offline move before it. The wait is long because the attempts are
  // spread over time.
  await vi.waitFor(() => expect(undo).toHaveBeenCalledTimes(2), { timeout: 8000 });
});

/** Each command is sent five times before it is given up. */
async function loseMoves(...held: boolean[]): Promise<void> {
  // Each value stands for one move and sets up five lost replies. True holds back the first of
  // them until `release`, so a test can do something while the move is under way; (true, false)
  // makes ten replies for two moves.
  for (const isHeld of held) {
    await company.reply('scheduler', 'updateJob', { lost: true, held: isHeld });
    for (let again = 0; again < 4; again += 1) {
      await company.reply('scheduler', 'updateJob', { lost: true });
    }
  }
}

test('a job that people move on while the line breaks goes back to where the server has it', async () => {
  await calendarPage.open();
  const undone: string[] = [];
  await loseMoves(true, false);
  for (const move of ['first', 'second']) {
    calendarPage.network.dropJob(event(), 3600, () => undone.push(move));
  }
  await company.release();
  // The later move is undone first. The other way round, undoing the second would put the job back
  // where the first move had left it, not where the server has it.
  await vi.waitFor(() => expect(undone).toEqual(['second', 'first']), { timeout: 8000 });
});

/** As a mouse does it. */
function drag(from: HTMLElement, to: HTMLElement): void {
  const send = (type: string, { x, y }: DOMRect, by: number): void => {
    // Events are sent from the dragged element and bubble up; the coordinates alone tell where the
    // pointer is. `by` is the distance in pixels from the top left corner of the element.
    const at = { clientX: x + by, clientY: y + by, bubbles: true, button: 0 };
    from.dispatchEvent(new MouseEvent(type, at));
  };
  // Both places are measured before the drag begins, as dragging can change what is drawn.
  const [start, end] = [from.getBoundingClientRect(), to.getBoundingClientRect()];
  send('mousedown', start, 3);
  // Going from 3 to 12 pixels within the job turns the press into a drag before the pointer leaves
  // for the other day.
  send('mousemove', start, 12);
  send('mousemove', end, 20);
  send('mouseup', end, 20);
}

test('a moved job that has been read anew when the line breaks is there once', async () => {
  myNS.settings.calendarSettings = { defaultView: 'month' };
  const body = { jobs: [{ ...job, dueDate: noon(), duration: 3600, maintenanceID: 0 }] };
  // Three reads are answered: on opening, for the next month and on the way back. The fourth
  // `getJobs` is held, so its answer can't tidy up what the failed move leaves.
  for (let read = 0; read < 3; read += 1) {
    await company.reply('scheduler', 'getJobs', { body });
    await company.reply('scheduler', 'getMaintenanceJobs', { body: { jobs: {}, skips: [] } });
  }
  await company.reply('scheduler', 'getJobs', { held: true });
  await loseMoves(true);
  await calendarPage.open();
  // While dragging, the calendar draws a copy of the event, the mirror, which must not count as a
  // second job.
  const shown = (): HTMLElement[] =>
    inCalendar('.fc-event:not(.fc-event-mirror)').filter((each) =>
      /Tap/.test(`${each.textContent}`),
    );
  const days = (): unknown[] =>
    shown().map((each) => each.closest<HTMLElement>('[data-date]')?.dataset.date);
  const today = date('Y-m-d');
  await expect.poll(days).toEqual([today]);
  drag(shown()[0] as HTMLElement, inCalendar('.fc-day:not(.fc-day-today)')[9] as HTMLElement);
  await expect.poll(() => asked('updateJob')).toHaveLength(1);
  for (const [way, read] of [
    ['next', 2],
    ['prev', 3],
  ] as const) {
    inCalendar(`.fc-${way}-button`)[0]?.click();
    await expect.poll(() => asked('getJobs')).toHaveLength(read);
  }
  // The server still has the job on today, and coming back to the month has read it from there.
  await expect.poll(days).toEqual([today]);
  await company.release('scheduler', 'updateJob');
  await expect.poll(() => asked('getJobs')).toHaveLength(4);
  // The move has been given up and the fourth read is still waiting, so this shows the undo alone:
  // it must not add the job a second time.
  expect(days()).toEqual([today]);
  await company.release();
});

test('a job that is on its way to its new place when people look at another week ends there', async () => {
  await calendarPage.open();
  await expect.poll(() => asked('getJobs')).toHaveLength(1);
  await company.reply('scheduler', 'updateJob', { body: {}, held: true });
  calendarPage.network.dropJob(event(), 7200, vi.fn());
  await expect.poll(() => asked('updateJob')).toHaveLength(1);
  inCalendar('.fc-next-button')[0]?.click();
  // This read goes out while the move is still held, so its answer may have the job at either
  // place.
  await expect.poll(() => asked('getJobs')).toHaveLength(2);
  await company.release();
  // Once the move is through, the calendar reads again to have the job at its new place.
  await expect.poll(() => asked('getJobs')).toHaveLength(3);
});

/**
 * The series tests move an event from 09:00 to 11:00, two hours or 7200 seconds.
 */
const start = MONDAY + 9 * 3600;
const moved = start + 7200;

// What is sent depends on the kind of event, on the choice and on whether it was resized. A move
// of all following events sends the old start and the distance, 7200; a resize sends the event's
// start after the change and its new length, 3600. A single event out of a recurring job names
// both its old and its new time.
test.each([
  ['job', false, 'This Event Only', 'updateJob', { id: '7', jobType: 'job' }],
  [
    'job',
    false,
    'Move This and All Following Events',
    'jobMoveFollowing',
    { maintid: '17', dueDate: `${start}`, moveAmount: '7200', isResizeEvent: '0' },
  ],
  [
    'job',
    true,
    'Move This and All Following Events',
    'jobMoveFollowing',
    { maintid: '17', dueDate: `${moved}`, moveAmount: '3600', isResizeEvent: '1' },
  ],
  [
    'maintenance',
    false,
    'This Event Only',
    'createSingleMaintenanceJob',
    { id: '17', eventDate: `${start}`, dueDate: `${moved}`, duration: '3600' },
  ],
  [
    'maintenance',
    false,
    'Move All',
    'updateJob',
    { id: '17', jobType: 'maintenance', payload: { startDate: `${moved}`, duration: '3600' } },
  ],
] as const)(
  'a %s of a series (resized: %s): %s',
  async (eventType, isResize, choice, post, sent) => {
    // A job that stems from a series has its own id and points to the series by `maintenanceID`.
    // An event of the recurring job itself has no job yet, only `maintid`.
    const given = event(
      eventType === 'job'
        ? { isMaintenance: true, maintenanceID: 17 }
        : { eventType, jobid: undefined, maintid: 17 },
    );
    // Puts the start back on the event itself, so the new times have to be read before this is
    // called.
    const undo = (): void => {
      given.start = new Date(start * 1000);
    };
    calendarPage.network.resizeJob(given, 7200, undo, isResize);
    // The event is back in its old place while people are asked, yet the request must still carry
    // the times from before the undo.
    expect(given.start.getTime() / 1000).toBe(start);
    choose(choice);
    await expect.poll(() => asked(post)).toMatchObject([sent]);
  },
);

test('a series that is moved past a change of the clocks keeps its time of day', async () => {
  // Sunday 4 April 2027, after Sydney has gone from +11:00 to +10:00 that morning.
  const at = (time: string): Date => new Date(`2027-04-04T${time}+10:00`);
  const series = { isMaintenance: true, maintenanceID: 17, start: at('09:00'), end: at('10:00') };
  // From Saturday 09:00 to Sunday 09:00 is 25 hours here, since the clocks go back in between.
  calendarPage.network.dropJob(event(series), 25 * 3600, vi.fn());
  choose('Move This and All Following Events');
  const saturday = Date.parse('2027-04-03T09:00+11:00') / 1000;
  // The distance is sent as a day of 24 hours, not the 25 that passed, so the following events
  // stay at 09:00.
  const sent = { dueDate: String(saturday), moveAmount: String(DAY) };
  await expect.poll(() => asked('jobMoveFollowing')).toMatchObject([sent]);
});

test('a time that was picked in the calendar is that of a new job', async () => {
  const openModal = vi.fn();
  Object.assign(window, { jobnewPage: { open() {}, openModal } });
  await calendarPage.onCreateJob(new Date(start * 1000), 5400);
  // The start is split into a date and a time as text, in company time; the length stays in
  // seconds.
  const times = { dueDate: '15th Mar 2027', dueTime: '09:00 am', duration: 5400 };
  const saved = calendarPage.onSaveJobFromModal;
  expect(openModal).toHaveBeenCalledExactlyOnceWith(0, times, 'job', saved);
  Object.assign(myNS.session, { flags: 0 });
  await calendarPage.onCreateJob(new Date(start * 1000), 5400);
  // Still the one call from before: without the right, people get an alert instead of the form.
  expect(openModal).toHaveBeenCalledOnce();
  expect(alert.mock.lastCall?.[1]).toBe('Job');
});
