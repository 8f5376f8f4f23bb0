/** The page in the diary's frame. It fills the frame's window with what the diary calls. */
import type { Diary } from '../protocol';
import { buildCalendar } from './calendar';
import './widget.css';

/** The calendar wears the company's colour too. */
function takeColour(page: Document): void {
  const { documentElement: root } = document;
  const colour = getComputedStyle(page.documentElement).getPropertyValue('--company-colour');
  if (colour) root.style.setProperty('--company-colour', colour);
}

const { parent } = window;
const diary = parent.calendarPage as Diary | undefined;
const element = document.getElementById('calendar');
if (diary && element && parent.myNS) {
  takeColour(parent.document);
  const { functions } = buildCalendar(element, diary, parent.myNS.settings.timezoneValue);
  Object.assign(window, functions);
}
