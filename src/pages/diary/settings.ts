/*
 * Keeps the diary's settings inside the shared settings object and fills in defaults where nothing
 * has been chosen yet.
 */
import { myNS } from '../../namespace';
import type { CalendarSettings } from '../../records/shared-records';
import type { Diary } from './protocol';
import { mayEditAny } from './rights';

/** What the phone keeps of the diary. */
export function calendarSettings(): CalendarSettings {
  const { settings } = myNS;
  if (!settings.calendarSettings || typeof settings.calendarSettings !== 'object') {
    // The new object is stored before it is returned, so what callers write into it stays in the
    // settings.
    settings.calendarSettings = {};
  }
  return settings.calendarSettings;
}

/** What the calendar asks for while it is built. */
export const settingsForCalendar = {
  returnDefaultView(): string {
    const settings = calendarSettings();
    // Unlike the slot duration, this default is written back.
    settings.defaultView ||= 'listWeek';
    return settings.defaultView;
  },
  returnHiddenDays: () => Object.values(calendarSettings().days ?? {}),
  returnSlotDuration: () => calendarSettings().timeInterval || '00:30:00',
  isSelectable: mayEditAny,
} satisfies Partial<Diary>;
