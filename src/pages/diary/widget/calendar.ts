import {
  Calendar,
  type CalendarOptions,
  type EventApi,
  type EventInput,
  type EventSourceFuncArg,
  type FormatterInput,
  type ViewApi,
} from '@fullcalendar/core';
import type { EventImpl } from '@fullcalendar/core/internal';
import dayGrid from '@fullcalendar/daygrid';
import interaction from '@fullcalendar/interaction';
import list from '@fullcalendar/list';
import timeGrid from '@fullcalendar/timegrid';
import dayjs from 'dayjs';
import utc from 'dayjs/plugin/utc';
import { beginning } from '../../../core/text';
import { myNS } from '../../../namespace';
import {
  type Answer,
  type CalendarEvent,
  type CalendarWindow,
  type Diary,
  isOnResizeHandle,
  passesMonthFilter,
  type ShownPeriod,
} from '../protocol';
import companyZone from './company-zone';
import month, { fillDays, moreLink } from './month-plugin';

dayjs.extend(utc);

const DAY = 86_400;
/** Until then a finger is only scrolling. */
const LONG_PRESS = 400;
/** The finger has to leave the screen before something opens under it. */
const AFTER_SELECTION = 250;
/** So long one source waits for the other. */
const PATIENCE = 1000;
const RECURRING = '#5ccdde';

/** Writes a day in date tokens. What the calendar hands over tells the company's time as if it were UTC. */
const dayIn =
  (tokens: string): FormatterInput =>
  ({ date }) =>
    dayjs.utc(date.marker).format(tokens);

const dayHeading = dayIn('ddd D');

/** "8a – 10:30a", where the halves of a day are "a" and "p". The calendar's own way is slow. */
const timesWith =
  (am: string, pm: string): FormatterInput =>
  ({ start, end, defaultSeparator }) => {
    const write = ({ hour, minute }: typeof start): string =>
      `${hour % 12 || 12}${minute ? `:${String(minute).padStart(2, '0')}` : ''}${hour < 12 ? am : pm}`;
    const [from, to] = [write(start), end && write(end)];
    return to && to !== from ? from + defaultSeparator + to : from;
  };

const inList = { listDaySideFormat: dayIn('D MMMM'), noEventsContent: 'No jobs' };

/** By the names under which phones keep the view that people have chosen. */
const views: CalendarOptions['views'] & object = {
  agendaDay: { type: 'timeGridDay', dayHeaderFormat: dayHeading },
  agendaWeek: { type: 'timeGridWeek', dayHeaderFormat: dayHeading, displayEventEnd: false },
  month: {
    type: 'dayGridMonth',
    fixedWeekCount: false,
    dayMaxEvents: true,
    dayPopoverFormat: dayIn('dddd D MMMM'),
    displayEventEnd: true,
    eventTimeFormat: timesWith('a', 'p'),
    ...moreLink,
  },
  listWeek: inList,
  listDay: inList,
};

const seconds = (time: Date): number => Math.floor(time.getTime() / 1000);

const secondsBetween = (start: Date | null, end: Date | null): number =>
  start && end ? Math.round((end.getTime() - start.getTime()) / 1000) : 0;

interface BuiltCalendar {
  calendar: Calendar;
  functions: CalendarWindow;
}

/** Builds the calendar as the diary's settings want it. */
export function buildCalendar(element: HTMLElement, diary: Diary): BuiltCalendar {
  diary.iFrameInit();
  const calendar = new Calendar(element, {
    plugins: [dayGrid, timeGrid, list, interaction, companyZone, month],
    timeZone: myNS.settings.timezoneValue || 'local',

    initialView: known(diary.returnDefaultView()),
    views,
    headerToolbar: { left: 'prev,next', center: '', right: '' },
    firstDay: 1,
    hiddenDays: hideable(diary.returnHiddenDays()),
    slotDuration: diary.returnSlotDuration(),
    allDaySlot: false,
    nowIndicator: true,
    businessHours: true,
    height: '100%',
    aspectRatio: 1,
    windowResize: () => fillDays(calendar),
    navLinks: true,
    navLinkDayClick: (day) => calendar.changeView('agendaDay', day),
    navLinkWeekClick: (week) => calendar.changeView('agendaWeek', week),

    editable: true,
    selectable: diary.isSelectable(),
    longPressDelay: LONG_PRESS,
    dragScroll: false,

    // When the server refuses one kind of jobs, the other is there all the same.
    progressiveEventRendering: true,
    // Others work in the same diary: what is known of a month may have changed for its weeks.
    lazyFetching: false,
    eventDisplay: 'block',
    eventTimeFormat: timesWith('am', 'pm'),
    // Where there is no room for one line, the dash stays with the beginning.
    defaultRangeSeparator: '\u00a0- ',
    eventContent: ({ event, timeText }) => ({ domNodes: linesOf(timeText, event.title) }),
    eventDidMount({ el: row }) {
      // Elsewhere jobs take keys by themselves.
      if (!row.matches('.fc-list-event')) return;
      row.tabIndex = 0;
      row.addEventListener('keydown', ({ key }) => {
        if (key === 'Enter') row.click();
      });
    },
    datesSet({ view }) {
      isUntouched = true;
      diary.onFinishRender(periodOf(view));
    },
    eventClick({ event, jsEvent, view }) {
      if (isOnResizeHandle(jsEvent)) pick(event);
      diary.onClickJob(given(event), jsEvent, periodOf(view));
    },
    eventDrop({ event, oldEvent, revert }) {
      diary.network.dropJob(
        given(event),
        secondsBetween(oldEvent.start, event.start),
        undo(event, revert),
      );
    },
    eventResize({ event, oldEvent, revert }) {
      const moved = secondsBetween(oldEvent.end, event.end);
      diary.network.resizeJob(given(event), moved, undo(event, revert), true);
    },
    select({ start, end }) {
      setTimeout(() => {
        diary.onCreateJob(start, secondsBetween(start, end) || DAY);
        calendar.unselect();
      }, AFTER_SELECTION);
    },
  });

  /** The event as the diary knows it. Its times are those on show: an undone move takes them back. */
  function given(event: EventApi): CalendarEvent {
    const shown = (): EventApi => calendar.getEventById(event.id) ?? event;
    return {
      ...(event.extendedProps as Pick<CalendarEvent, 'eventType'>),
      id: event.id,
      title: event.title,
      get start() {
        return shown().start as Date;
      },
      get end() {
        return shown().end;
      },
    };
  }

  /** Events that have been read anew stand where the server has them, and would be there twice. */
  const undo = (event: EventApi, revert: () => void) => (): void => {
    const shown = calendar.getEventById(event.id);
    if (shown && instanceOf(shown) === instanceOf(event)) revert();
  };

  /** Gives the event the handles by which a finger makes it longer. */
  function pick(event: EventApi): void {
    const eventInstanceId = instanceOf(event);
    if (eventInstanceId) calendar.dispatch({ type: 'SELECT_EVENT', eventInstanceId });
  }

  /** A list begins with days that are over. It shows today until people scroll it themselves. */
  let isUntouched = true;
  element.addEventListener('pointerdown', () => {
    isUntouched = false;
  });
  const showToday = (): void => {
    if (isUntouched) scrollToToday(element);
  };

  const together = drawTogether(calendar, element, showToday);
  calendar.addEventSource({ id: 'jobs', events: together(jobsOf(diary)) });
  const occurrences = together(occurrencesOf(diary, calendar));
  calendar.addEventSource({ id: 'maintenance', events: occurrences, color: RECURRING });
  calendar.render();
  return { calendar, functions: functionsOf(calendar) };
}

/** A list of days that are all over begins with the first. */
function scrollToToday(element: HTMLElement): void {
  const list = element.querySelector('.fc-list-table');
  const day = list?.querySelector<HTMLElement>(':is(.fc-day-today, .fc-day-future)');
  list?.closest('.fc-scroller')?.scrollTo({ top: day?.offsetTop ?? 0 });
}

/** When it is, what it is, and below that for whom and where. */
function linesOf(time: string, title: string): HTMLElement[] {
  const [name = '', ...more] = beginning(title).split('\n');
  const lines = { 'event-time': time, 'event-name': name, 'event-more': more.join('\n') };
  return Object.entries(lines)
    .filter(([, text]) => text !== '')
    .map(([className, textContent]) =>
      Object.assign(document.createElement('div'), { className, textContent }),
    );
}

const instanceOf = (event: EventApi): string | undefined =>
  (event as EventImpl)._instance?.instanceId;

const periodOf = ({ activeStart, activeEnd }: ViewApi): ShownPeriod => ({
  start: activeStart,
  end: activeEnd,
});

/** An older build may have left a view that is gone. */
const known = (view: string): string => (Object.hasOwn(views, view) ? view : 'listWeek');

/** A calendar without any day can't be drawn. */
function hideable(days: readonly unknown[]): number[] {
  const numbers = days.map(Number);
  return new Set(numbers).size < 7 ? numbers : [];
}

type FromCalendar = (events: EventInput[]) => void;
type Source = (range: EventSourceFuncArg, answer: FromCalendar) => void;

/** Dates of another window are none here: times cross the frame as numbers. */
const answerOf =
  (answer: FromCalendar): Answer =>
  (events) =>
    answer(
      events.map(({ id, start, end, ...event }) => ({
        ...event,
        id: String(id),
        start: Number(start),
        end: Number(end),
      })),
    );

/**
 * What arrives at about the same time is drawn together: a full month takes long to draw, and a visit that has
 * just become a job of its own would stand there twice. Until all has come, `isLacking` on the element keeps
 * the calendar from saying that there is nothing.
 */
function drawTogether(
  calendar: Calendar,
  { dataset }: HTMLElement,
  drawn: () => void,
): (source: Source) => Source {
  /** What each source was asked for last, until it answers. */
  const awaited = new Map<Source, EventSourceFuncArg>();
  const arrived: (() => void)[] = [];
  let patience: ReturnType<typeof setTimeout>;
  const draw = (): void => {
    calendar.batchRendering(() => {
      for (const handOver of arrived.splice(0)) handOver();
    });
    drawn();
  };
  return (source) => (range, answer) => {
    awaited.set(source, range);
    dataset.isLacking = 'true';
    source(range, (events) => {
      if (awaited.get(source) === range) awaited.delete(source);
      arrived.push(() => answer(events));
      clearTimeout(patience);
      if (awaited.size > 0) {
        patience = setTimeout(draw, PATIENCE);
        return;
      }
      delete dataset.isLacking;
      draw();
    });
  };
}

const jobsOf =
  ({ network }: Diary): Source =>
  ({ start, end }, answer) =>
    network.loadJobs(start, end, `${seconds(start)}`, `${seconds(end)}`, answerOf(answer));

const occurrencesOf =
  ({ network }: Diary, calendar: Calendar): Source =>
  ({ start, end }, answer) => {
    const [from, to] = [seconds(start) - DAY, seconds(end) + DAY];
    try {
      network.loadMaintenanceJobs(calendar, start, end, from, to, answerOf(answer));
    } catch (error) {
      console.error(error);
      answer([]);
    }
  };

const functionsOf = (calendar: Calendar): CalendarWindow => ({
  refetchEvents: () => calendar.refetchEvents(),
  addNewJobEvent: () => calendar.refetchEvents(),
  updateSchedulerView: (view) => calendar.changeView(known(view)),
  updateSchedulerInterval: (slot) => calendar.setOption('slotDuration', slot),
  updateSchedulerHideDays: (days) => calendar.setOption('hiddenDays', hideable(days)),
  changeDate: (milliseconds) => calendar.gotoDate(milliseconds),
  calendarDateNext: () => calendar.next(),
  calendarDatePrev: () => calendar.prev(),
  passesMonthFilter,
});
