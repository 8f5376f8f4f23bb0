import { events } from '../../api/events';
import { inFormPage } from '../../api/form/in-form-page';
import { isAnsweredAnew } from '../answers/recorded';
import { openForm } from '../open-form';

const EACH = 60_000;
const QUIET_TIME = 2500;

let nextSave: ReturnType<typeof setTimeout> | undefined;
let askedFor: ReturnType<typeof setTimeout> | undefined;

/** Saves in a minute, and a minute after each save. */
export function startSaveFormTimer(): void {
  stopSaveFormTimer();
  nextSave = setTimeout(saveForm, EACH);
}

export const stopSaveFormTimer = (): void => clearTimeout(nextSave);

/** Saves, debounced: a burst of calls saves once. */
export function saveForm(): void {
  clearTimeout(askedFor);
  askedFor = setTimeout(saveIfOpen, QUIET_TIME);
}

function saveIfOpen(): void {
  // Who only looks at what has been handed in sends nothing.
  if (!inFormPage() || !isAnsweredAnew()) {
    startSaveFormTimer();
    return;
  }
  openForm.firstRun = false;
  openForm.save();
}

events.register.OnFormSaved(startSaveFormTimer);
startSaveFormTimer();
