import { createPlugin } from '@fullcalendar/core';
import type {
  CalendarContentProps,
  EventStore,
  ViewProps,
  ViewPropsTransformer,
} from '@fullcalendar/core/internal';

const DAY = 86_400_000;

/** More than the tallest screen has room for in a day of a month. */
export const MOST_IN_DAY = 20;

/**
 * The calendar draws every event of a month to find out what fits into a day, which takes seconds where
 * there are thousands. It gets the first ones of each day. The other views have all.
 */
class FirstOfDay implements ViewPropsTransformer {
  private all: EventStore | undefined;
  private first: EventStore | undefined;

  transform({ eventStore }: ViewProps, { viewApi }: CalendarContentProps): Partial<ViewProps> {
    if (viewApi.type !== 'month') return {};
    if (eventStore !== this.all || !this.first) {
      this.all = eventStore;
      this.first = firstOfDay(eventStore);
    }
    return { eventStore: this.first };
  }
}

function firstOfDay({ defs, instances }: EventStore): EventStore {
  const counts = new Map<number, number>();
  const inOrder = Object.entries(instances).sort(
    ([, { range: a }], [, { range: b }]) =>
      a.start.valueOf() - b.start.valueOf() || b.end.valueOf() - a.end.valueOf(),
  );
  const shown = inOrder.filter(([, { range }]) => {
    const days = daysOf(range.start.valueOf(), range.end.valueOf());
    const hasRoom = days.some((day) => (counts.get(day) ?? 0) < MOST_IN_DAY);
    if (hasRoom) for (const day of days) counts.set(day, (counts.get(day) ?? 0) + 1);
    return hasRoom;
  });
  return { defs, instances: Object.fromEntries(shown) };
}

function daysOf(start: number, end: number): number[] {
  const first = Math.floor(start / DAY);
  const count = Math.max(Math.ceil(end / DAY) - first, 1);
  return Array.from({ length: count }, (_none, place) => first + place);
}

export default createPlugin({ name: 'month', viewPropsTransformers: [FirstOfDay] });
