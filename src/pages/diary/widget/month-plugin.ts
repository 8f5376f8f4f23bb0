import { type Calendar, type CalendarOptions, createPlugin } from '@fullcalendar/core';
import type {
  CalendarContentProps,
  EventStore,
  ViewProps,
  ViewPropsTransformer,
} from '@fullcalendar/core/internal';

const DAY = 86_400_000;
/** Heights in letters of the page, as the style sheet has them: at least the first, exactly the second. */
const ABOVE_DAYS = 4;
const EVENT = 1.75;
/** Of the number above a day's events. */
const NUMBER = 1.25;
/** A day with more is shown by itself. */
const MOST_IN_POPOVER = 20;

const month = {
  /** How many events of a day the calendar wasn't given. Days go by their number since 1970. */
  leftOut: new Map<number, number>(),
  /** The day whose events it has all, for the popover. */
  openDay: Number.NaN,
};

/**
 * The calendar draws every event of a month to find out what fits into a day, which takes seconds where
 * there are thousands. It gets the first ones of each day, one more than fit, so that it links to the
 * rest. The other views have all.
 */
class FirstOfDay implements ViewPropsTransformer {
  private events: EventStore | undefined;
  private room = 0;
  private first: EventStore | undefined;

  transform(
    { eventStore, dateProfile: { renderRange } }: ViewProps,
    { viewApi, calendarApi }: CalendarContentProps,
  ): Partial<ViewProps> {
    if (viewApi.type !== 'month') return {};
    const days = dayOf(renderRange.end) - dayOf(renderRange.start);
    const room = roomInDay((calendarApi as Calendar).el, days / 7);
    if (eventStore !== this.events || room !== this.room || !this.first) {
      Object.assign(this, { events: eventStore, room, first: firstOfDay(eventStore, room) });
      // Links that stay tell the new numbers.
      for (const link of document.querySelectorAll<MoreEvents>('more-events')) link.count();
    }
    return { eventStore: this.first };
  }
}

function roomInDay(element: HTMLElement, weeks: number): number {
  const letter = Number.parseFloat(getComputedStyle(document.documentElement).fontSize);
  const day = (element.clientHeight / letter - ABOVE_DAYS) / weeks;
  return Math.max(Math.floor((day - NUMBER) / EVENT), 0) + 1;
}

function firstOfDay({ defs, instances }: EventStore, room: number): EventStore {
  const given = new Map<number, number>();
  month.leftOut = new Map();
  const inOrder = Object.entries(instances).sort(
    ([, { range: a }], [, { range: b }]) =>
      a.start.valueOf() - b.start.valueOf() || b.end.valueOf() - a.end.valueOf(),
  );
  const first = inOrder.filter(([, { range }]) => {
    const days = daysOf(range.start, range.end);
    const isGiven = days.some((day) => day === month.openDay || (given.get(day) ?? 0) < room);
    const counts = isGiven ? given : month.leftOut;
    for (const day of days) counts.set(day, (counts.get(day) ?? 0) + 1);
    return isGiven;
  });
  return { defs, instances: Object.fromEntries(first) };
}

const dayOf = (date: Date): number => Math.floor(date.valueOf() / DAY);

function daysOf(start: Date, end: Date): number[] {
  const first = dayOf(start);
  const count = Math.max(Math.ceil(end.valueOf() / DAY) - first, 1);
  return Array.from({ length: count }, (_none, place) => first + place);
}

/** Says how many events of its day aren't in sight. */
class MoreEvents extends HTMLElement {
  /** How many of them the calendar knows of. */
  known = 0;

  connectedCallback(): void {
    this.count();
  }

  count(): void {
    const day = this.closest<HTMLElement>('[data-date]')?.dataset.date ?? '';
    const count = this.known + leftOut(new Date(day));
    this.textContent = count > 9 ? '9+' : `+${count}`;
  }
}
customElements.define('more-events', MoreEvents);

const leftOut = (day: Date): number => month.leftOut.get(dayOf(day)) ?? 0;

/** The link to the rest of a day. */
export const moreLink: CalendarOptions = {
  moreLinkHint: 'All jobs of this day',
  moreLinkContent: ({ num }) => ({
    domNodes: [Object.assign(document.createElement('more-events'), { known: num })],
  }),
  moreLinkClick({ date, allSegs, view: { calendar } }) {
    if (allSegs.length + leftOut(date) > MOST_IN_POPOVER) return 'listDay';
    month.openDay = dayOf(date);
    fillDays(calendar as Calendar);
    return 'popover';
  },
};

/** Gives the calendar what fits by now. It asks for that whenever its events change, if only by none. */
export const fillDays = (calendar: Calendar): void =>
  calendar.dispatch({ type: 'MERGE_EVENTS', eventStore: { defs: {}, instances: {} } });

export default createPlugin({ name: 'month', viewPropsTransformers: [FirstOfDay] });
