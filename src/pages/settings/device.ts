/** The settings of this device. What people change counts at once. */
import { settingsSave } from '../../api/settings';
import { customDatePlugin, isIOS } from '../../core/device-kind';
import { isOn } from '../../core/values';
import { myNS } from '../../namespace';
import { on } from '../../page-kit';
import type { Settings } from '../../records/shared-records';
import '../../shell/slider-boxes';

const SAVE_AFTER = 5000;

type Control = HTMLInputElement;
type Read = (control: Control) => number | string;

/** Runs of changes, such as a slider's way, are stored once. */
export const pendingSave = {
  timer: undefined as ReturnType<typeof setTimeout> | undefined,
  // Each call cancels the one that waits: changes at 0 and 4 seconds are stored once, at 9
  // seconds.
  save(): void {
    clearTimeout(pendingSave.timer);
    pendingSave.timer = setTimeout(settingsSave, SAVE_AFTER);
  },
};

/**
 * Makes the handler for one setting. The value is in memory before the save is scheduled, so the
 * rest of the app sees it without waiting for storage.
 */
const keep =
  (key: keyof Settings, read: Read) =>
  (control: Control): void => {
    Object.assign(myNS.settings, { [key]: read(control) });
    pendingSave.save();
  };

const ticked: Read = ({ checked }) => (checked ? 1 : 0);
const chosen: Read = ({ value }) => Number(value);
const slid: Read = ({ value }) => value;

/**
 * Maps a control's `data-setting` to the setting it changes and the way its value is read; the two
 * names may differ, as with setSatellite and satellite. A control in the markup whose name is
 * missing here makes show throw.
 */
const keys = {
  setTimepickerFormat: ['timeFormat', chosen],
  photoQuality: ['photoQuality', slid],
  photoWidth: ['resizeWidth', slid],
  photoHeight: ['resizeHeight', slid],
  databaseSync: ['databaseSync', slid],
  setSatellite: ['satellite', ticked],
  setShowTaxi: ['showTaxiInAll', ticked],
  setPhotoLibrary: ['showPhotoLibrary', ticked],
  setShowback: ['showBackedup', ticked],
  setAutosync: ['syncEnabled', ticked],
  setShowNonPrimaryContacts: ['showNonPrimaryContacts', ticked],
} satisfies Record<string, [key: keyof Settings, read: Read]>;

type Handler = keyof typeof keys;

/** What a change of each control does, by the control's `data-setting`. */
export const deviceSettings = Object.fromEntries(
  Object.entries(keys).map(([name, [key, read]]) => [
    name,
    keep(key as keyof Settings, read as Read),
  ]),
) as Record<Handler, (control: Control) => void>;

/** Shows what is stored, and follows the controls that the tab holds. */
export function followDeviceSettings(tab: HTMLElement): void {
  for (const control of tab.querySelectorAll<Control>('[data-setting]')) show(control);
  for (const part of tab.querySelectorAll<HTMLElement>('.settings-time-picker'))
    part.hidden = !customDatePlugin;
  for (const part of tab.querySelectorAll<HTMLElement>('.settings-ios')) part.hidden = !isIOS;

  // Sliders are followed while they move. The change listener below leaves them out, or letting go
  // would store the same value again.
  on(tab, 'input', '[type="range"][data-setting]', (_event, range) => store(range as Control));
  on(tab, 'change', '[data-setting]:not([type="range"])', (event, element) => {
    const control = element as Control;
    if (control.type === 'number') {
      // Elsewhere a box holds only what its slider can show.
      event.stopPropagation();
      const range = rangeOf(control);
      // An empty box takes over its slider's value, and a number above the maximum is cut to it:
      // with a maximum of 100, 150 becomes 100.
      control.value = control.value ? `${Math.min(+control.value, +range.max)}` : range.value;
      range.value = control.value;
    }
    store(control);
  });
}

const store = (control: Control): void =>
  deviceSettings[control.dataset.setting as Handler](control);

/**
 * Box and slider find each other through the nearest table, so each such pair needs a table of its
 * own.
 */
const rangeOf = (box: Control): Control =>
  box.closest('table')?.querySelector('[type="range"]') as Control;

function show(control: Control): void {
  const stored = myNS.settings[keys[control.dataset.setting as Handler][0]];
  if (control.type === 'checkbox') control.checked = isOn(stored);
  else if (control.type === 'radio')
    control.checked = (Number(stored) === 24) === (control.value === '24');
  else if (control.type === 'range') control.value = String(stored);
  else {
    // The slider rounds the value to its own range and steps, and the box repeats the result. Only
    // the display is rounded; the stored setting stays until somebody changes it.
    const range = rangeOf(control);
    range.value = String(stored);
    control.value = range.value;
  }
}
