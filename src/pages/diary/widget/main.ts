/** The page in the diary's frame. It fills the frame's window with what the diary calls. */
import { myNS } from '../../../namespace';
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
  myNS.settings = parent.myNS.settings;
  const { functions } = buildCalendar(element, diary);
  Object.assign(window, functions);
}
