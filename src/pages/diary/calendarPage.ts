import { log_error } from '../../api/base/log-error';
import { diaryAlert } from '../../api/network/catalogue/notices';
import { schedulerCommands } from '../../api/network/catalogue/scheduler';
import { daysLater } from '../../core/company-clock';
import { date, dateFormat } from '../../core/dates';
import { readTime } from '../../core/read-time';
import { isOn } from '../../core/values';
import { quillavenState } from '../../namespace';
import { activePage, find, on, pages } from '../../page-kit';
import type { PhonePicker } from '../../page-kit/date-fields';
import { eventSources } from './event-sources';
import { calendarWindow, loadCalendar, onResize } from './frame';
import { moves, onCreateJob, onSaveJobFromModal } from './moves';
import { buttons, showPanel } from './panel';
import { openFormsOnTap } from './popup/forms';
import { openCalendarPopup, refreshForms } from './popup/open';
import { type CalendarEvent, type Diary, isOnResizeHandle, type ShownPeriod } from './protocol';
import { calendarHelper } from './recurrence/calendar-helper';
import { settingsForCalendar } from './settings';
import { diary } from './state';
import tCalendarPage from './tCalendarPage.hbs';
import { letChooseUsers, takeUserFilter } from './user-filter';
import { hasUsers, readUsers } from './users';
import './diary.css';

/** A month on show may begin with the last days of the one before. */
const INTO_THE_MONTH = 10 * 86_400;

const seconds = (time: Date): number => Math.floor(new Date(time).getTime() / 1000);

/** The company's calendar. It runs in a frame of its own; `protocol.ts` says what the two ask of each other. */
export const calendarPage = Object.assign(diary, settingsForCalendar, {
  calendarEvents: null as PhonePicker | null,
  openCalendarPopup,
  onCreateJob,
  onSaveJobFromModal,
  onResize,
  network: { ...eventSources, ...moves, getJobDetails: schedulerCommands.getJobDetails },

  async open(): Promise<void> {
    calendarHelper.clear();
    diary.maintenanceSkips = [];
    takeUserFilter();
    if (isOn(quillavenState.offlineMode)) {
      // Of the worker's own jobs the phone knows enough to list a day.
      window.diarydashboardPage?.open();
      return;
    }
    const signal = pages.beginNavigation();
    // Who comes back from a job doesn't wait for the names of people that are known.
    if (hasUsers()) readUsers(false).catch(log_error);
    else {
      try {
        await readUsers();
      } catch (failure) {
        if (!signal.aborted) diaryAlert(failure);
        return;
      }
    }
    if (!signal.aborted) pages.open('calendar', tCalendarPage());
  },

  /** Also runs when a form over the diary has been closed: the calendar shows what has changed. */
  init(): void {
    const page = activePage();
    if (page?.name !== 'calendar') return;
    const { element } = page;
    const month = find(element, '.calendar-month');
    month.textContent = date('F');
    showPanel();
    takeUserFilter();
    loadCalendar();
    refreshForms().catch(log_error);
    onResize();
    window.addEventListener('resize', onResize);
    window.addEventListener('orientationchange', onResize);

    const field = find<HTMLInputElement>(element, '.calendar-date');
    field.value = date(dateFormat());
    calendarPage.calendarEvents = find(element, 'phone-picker');
    on(element, 'change', '.calendar-date', () => {
      const day = Number(readTime(field.value));
      field.value = date(dateFormat(), day);
      calendarWindow()?.changeDate?.(day * 1000);
    });
    letChooseUsers(find(element, '.calendar-users'));
  },

  buttons: {
    ...buttons,
    dateSelect: (): void => calendarPage.calendarEvents?.open(),
  },

  iFrameInit(): void {},

  /** Names the period on show, by the view that people have chosen. */
  onFinishRender({ start, end }: ShownPeriod): void {
    const label = document.querySelector('.calendar-month');
    if (!label) return;
    const [from, to] = [seconds(start), seconds(end)];
    const view = settingsForCalendar.returnDefaultView();
    if (view === 'agendaDay') label.textContent = date('F', from);
    // A day may be on show in the place of its month.
    else if (view === 'month') {
      label.textContent = date('F', Math.min(from + INTO_THE_MONTH, to - 1));
    } else label.textContent = `${date('d F', from)} - ${date('d F', daysLater(to, -1))}`;
  },

  onClickJob(event: CalendarEvent, tap: Event, _view?: ShownPeriod): void {
    if (isOnResizeHandle(tap)) return;
    const id = event.jobid ?? event.maintid ?? 0;
    void openCalendarPopup(event.eventType, id, {
      onReady: (popup, isCompleted) => openFormsOnTap(popup, id, isCompleted),
    });
  },
}) satisfies Diary;

pages.onInit('calendar', calendarPage.init);
Object.assign(window, { calendarHelper });
