import type { CalendarWindow } from './protocol';

/** The height of the page's bar. The calendar fills the rest. */
const BAR = 65;

const frame = (): HTMLIFrameElement | null =>
  document.querySelector<HTMLIFrameElement>('iframe#iframe-cal');

/** The calendar's window. Its functions are there once the calendar stands. */
export const calendarWindow = (): (Partial<CalendarWindow> & Window) | null =>
  frame()?.contentWindow ?? null;

export const refetchEvents = (): void => calendarWindow()?.refetchEvents?.();

/** Loads the calendar anew. In a new frame it leaves no step in the history for a back press. */
export function loadCalendar(): void {
  const before = frame();
  const next = before?.cloneNode() as HTMLIFrameElement | undefined;
  if (!next) return;
  next.src = '/iframecal/';
  before?.replaceWith(next);
}

/** Fits the calendar into the window, for as long as it is there. */
export function onResize(): void {
  const element = frame();
  if (!element) {
    window.removeEventListener('resize', onResize);
    window.removeEventListener('orientationchange', onResize);
    return;
  }
  const height = `${window.innerHeight - BAR}px`;
  element.style.height = height;
  const calendar = element.contentDocument?.getElementById('calendar');
  if (calendar) calendar.style.height = height;
}
