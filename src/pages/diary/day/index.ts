/*
 * Shows the jobs of one day, taken from the list on the device. Opening forgets the picked day,
 * reads the list and only then opens the page, whose init hook fills the date field, draws the
 * rows and binds the taps. Drawing filters by what the date field holds, so the field has to be
 * set first. When jobs change, the list is read anew and drawn again for the same day.
 */
import Handlebars from 'handlebars/runtime';
import { dateNoTz } from '../../../core/dates';
import { activePage, find, on, type Page, pageObject, pages } from '../../../page-kit';
import { followChanges } from '../../../shell/follow-changes';
import { joblistPage } from '../../job-list';
import { reschedule } from '../../job-list/actions/reschedule';
import type { JobRow } from '../../job-list/rows';
import { readList } from '../../job-list/state';
import { DAY_FORMAT, DatePicker } from '../choose-date';
import { diaryLines, jobsOfDay } from './rows';
import tDiaryDayPage from './tDiaryDayPage.hbs';
import tJobDiaryList from './tJobDiaryList.hbs';
import './day.css';

Handlebars.registerHelper('diaryLines', diaryLines);

/** The worker's jobs of one day, as the device has them. */
export const diarydashboardPage = {
  /** The same record as that of the job list, whose row actions read it. */
  list: {} as Record<string, JobRow>,
  /** The day that people have picked, as "05 Mar 2024"; empty before they have. */
  date: '',
  calendarEvents: null as DatePicker | null,

  async open(): Promise<void> {
    diarydashboardPage.date = '';
    await showPage();
  },

  /** Comes back from the job editor to the same day. */
  backFromView: showPage,

  generateList(done: (list: Record<string, JobRow>) => void): void {
    void readList().then(done);
  },

  init(): void {
    const page = activePage();
    if (page?.name !== 'diarydashboard') return;
    const { element } = page;
    const field = dateField(page);
    field.value = diarydashboardPage.date || dateNoTz(DAY_FORMAT);
    // The picker has already written the day into the field when it calls back, so `render` reads
    // the new one.
    const picker = new DatePicker(field, field, (day) => {
      diarydashboardPage.date = dateNoTz(DAY_FORMAT, day);
      diarydashboardPage.render();
    });
    diarydashboardPage.calendarEvents = picker;
    if (!diarydashboardPage.date) openUnasked(picker);
    diarydashboardPage.render();

    on(element, 'click', '.diary-day-date input', diarydashboardPage.openCalendar);
    on(element, 'click', '.diary-day-new', diarydashboardPage.newJob);
    on(element, 'click', '.diary-day-back', () => void window.dashboardPage?.open());
    const rows = find(element, '.diary-day-jobs');
    joblistPage.bindRowActions(rows);
    on(rows, 'click', '.job-reschedule', (_event, link) => diarydashboardPage.schedule(link));
  },

  render(): void {
    const page = activePage();
    if (page?.name !== 'diarydashboard') return;
    // The field is read rather than `date`, which stays empty until people pick a day.
    const listed = jobsOfDay(diarydashboardPage.list, dateField(page).value);
    find(page.element, '.diary-day-jobs').innerHTML = tJobDiaryList(listed);
  },

  schedule(link: HTMLElement): void {
    // A link without a key, or a job that has left the list since it was drawn, finds nothing, and
    // the tap does nothing.
    const job = diarydashboardPage.list[link.getAttribute('key') ?? ''];
    if (job) reschedule(job, 'D');
  },

  async newJob(): Promise<void> {
    const editor = await pageObject('jobnewPage').catch(() => undefined);
    await editor?.open(0, 0, 'calendar');
  },

  openCalendar(): void {
    diarydashboardPage.calendarEvents?.openAfterTap();
  },
};

const dateField = ({ element }: Page): HTMLInputElement => find(element, '.diary-day-date input');

/** Browsers show a picker only soon after a tap. Without one, today is on show all the same. */
function openUnasked(picker: DatePicker): void {
  // `init` calls this before it draws the rows and binds the taps; an error let through here would
  // leave both undone.
  try {
    picker.open();
  } catch {}
}

async function showPage(): Promise<void> {
  const from = activePage();
  diarydashboardPage.list = await readList();
  // If people have left the page they came from while the list was read, opening this one would
  // pull them back. With no page before it, it opens.
  if (!from?.signal.aborted) pages.open('diarydashboard', tDiaryDayPage());
}

pages.onInit('diarydashboard', ({ signal }) => {
  diarydashboardPage.init();
  followChanges(['jobs'], signal, async () => {
    diarydashboardPage.list = await readList();
    // The page may have gone during the read; `render` then draws nothing.
    diarydashboardPage.render();
  });
});
