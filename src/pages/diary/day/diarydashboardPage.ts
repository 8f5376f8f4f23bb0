import Handlebars from 'handlebars/runtime';
import { callBack } from '../../../api/base/callbacks';
import { date, dateFormat } from '../../../core/dates';
import { isIOS } from '../../../core/device-kind';
import { rewriteTime } from '../../../core/read-time';
import { activePage, find, on, type Page, pages, pageToShow } from '../../../page-kit';
import type { PhonePicker } from '../../../page-kit/date-fields';
import { followChanges } from '../../../shell/follow-changes';
import { reschedule } from '../../job-list/actions/reschedule';
import { joblistPage } from '../../job-list/joblistPage';
import type { JobRow } from '../../job-list/rows';
import { readList } from '../../job-list/state';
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
  calendarEvents: null as PhonePicker | null,

  async open(): Promise<void> {
    diarydashboardPage.date = '';
    await showPage();
  },

  /** Comes back from the job editor to the same day. */
  backFromView: showPage,

  generateList(done: (list: Record<string, JobRow>) => void): void {
    void callBack(readList(), done);
  },

  init(): void {
    const page = activePage();
    if (page?.name !== 'diarydashboard') return;
    const { element } = page;
    const field = dateField(page);
    field.value = diarydashboardPage.date || date(dateFormat());
    const picker = find<PhonePicker>(element, 'phone-picker');
    diarydashboardPage.calendarEvents = picker;
    if (!diarydashboardPage.date) openUnasked(picker);
    diarydashboardPage.render();

    on(element, 'change', '.diary-day-date', () => {
      field.value = rewriteTime(dateFormat(), field.value);
      diarydashboardPage.date = field.value;
      diarydashboardPage.render();
    });
    on(element, 'click', '.diary-day-new', diarydashboardPage.newJob);
    on(element, 'click', '.diary-day-back', () => void window.dashboardPage?.open());
    const rows = find(element, '.diary-day-jobs');
    joblistPage.bindRowActions(rows);
    on(rows, 'click', '.job-reschedule', (_event, link) => diarydashboardPage.schedule(link));
  },

  render(): void {
    const page = activePage();
    if (page?.name !== 'diarydashboard') return;
    const listed = jobsOfDay(diarydashboardPage.list, dateField(page).value);
    find(page.element, '.diary-day-jobs').innerHTML = tJobDiaryList(listed);
  },

  schedule(link: HTMLElement): void {
    const job = diarydashboardPage.list[link.getAttribute('key') ?? ''];
    if (job) reschedule(job, 'D');
  },

  async newJob(): Promise<void> {
    const editor = await pageToShow('jobnewPage').catch(() => undefined);
    await editor?.open(0, 0, 'calendar');
  },

  openCalendar(): void {
    diarydashboardPage.calendarEvents?.open();
  },
};

const dateField = ({ element }: Page): HTMLInputElement => find(element, '.diary-day-date input');

/** Browsers show a picker only soon after a tap, iPhones in it. Without one, today is on show all the same. */
function openUnasked(picker: PhonePicker): void {
  if (isIOS) return;
  // It finds its place beside the field once that has been drawn.
  requestAnimationFrame(() => {
    try {
      picker.open();
    } catch {}
  });
}

async function showPage(): Promise<void> {
  const signal = pages.beginNavigation();
  diarydashboardPage.list = await readList();
  if (!signal.aborted) pages.open('diarydashboard', tDiaryDayPage());
}

pages.onInit('diarydashboard', ({ signal }) => {
  diarydashboardPage.init();
  followChanges(['jobs'], signal, async () => {
    diarydashboardPage.list = await readList();
    diarydashboardPage.render();
  });
});
