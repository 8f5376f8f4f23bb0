/** The side panel of the diary: how it is shown. */
import { settingsSave } from '../../api/settings';
import { on } from '../../page-kit';
import { updateLeftPanel } from '../../shell/templates';
import { calendarWindow } from './frame';
import { calendarSettings, settingsForCalendar } from './settings';
import './tLeftPanelCalendar.hbs';

/** People tick several days in a row. The calendar is drawn anew once they pause. */
const AFTER_LAST_DAY = 350;

const boxes = (): HTMLInputElement[] => [
  ...document.querySelectorAll<HTMLInputElement>('.calendar-days input'),
];

/**
 * Presses the button whose data attribute equals `value` and releases the others of the group.
 * Text is compared with text, so a value that no button carries leaves all of them released.
 */
function mark(group: string, name: 'view' | 'interval', value: string): void {
  for (const button of document.querySelectorAll<HTMLElement>(`.${group} > button`)) {
    button.ariaPressed = String(button.dataset[name] === value);
  }
}

/**
 * The template has to stand before `boxes` and `mark` search the document for its elements.
 */
export function showPanel(): void {
  updateLeftPanel('tLeftPanelCalendar');
  const { days, timeInterval } = calendarSettings();
  if (days) {
    // `days` keeps the hidden days, not the shown ones: with [0, 6] the boxes of value 0 and 6
    // lose their tick. The numbers become text because a box's value is text.
    const hidden = Object.values(days).map(String);
    for (const box of boxes()) box.checked = !hidden.includes(box.value);
  }
  mark('calendar-views', 'view', settingsForCalendar.returnDefaultView());
  if (timeInterval) mark('calendar-intervals', 'interval', timeInterval);
}

let lastChange: ReturnType<typeof setTimeout>;

export const buttons = {
  panelViewButton({ dataset: { view = '' } }: HTMLElement): void {
    calendarSettings().defaultView = view;
    settingsSave();
    mark('calendar-views', 'view', view);
    calendarWindow()?.updateSchedulerView?.(view);
  },

  panelIntervalButton({ dataset: { interval = '' } }: HTMLElement): void {
    calendarSettings().timeInterval = interval;
    settingsSave();
    mark('calendar-intervals', 'interval', interval);
    calendarWindow()?.updateSchedulerInterval?.(interval);
  },

  panelShowDay(): void {
    // The panel may show something else by the time that the days are kept.
    const hidden = boxes()
      .filter(({ checked }) => !checked)
      .map(({ value }) => Number(value));
    // Each tick starts the wait again and brings the full list of hidden days, so the last one
    // decides: ticks at 0, 200 and 400 ms give one change at 750 ms.
    clearTimeout(lastChange);
    lastChange = setTimeout(() => {
      calendarWindow()?.updateSchedulerHideDays?.(hidden);
      calendarSettings().days = hidden;
      settingsSave();
    }, AFTER_LAST_DAY);
  },
};

// Bound to the document with a selector, so the buttons answer also after the panel has been drawn
// again.
on(document, 'click', '.calendar-views > button', (_event, button) =>
  buttons.panelViewButton(button),
);
on(document, 'click', '.calendar-intervals > button', (_event, button) =>
  buttons.panelIntervalButton(button),
);
on(document, 'change', '.calendar-days input', buttons.panelShowDay);
on(document, 'click', '.calendar-exit', () => void window.dashboardPage?.open());
