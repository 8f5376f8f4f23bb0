import { Latest } from '../core/latest';
import type { Id } from '../core/values';
import { GLOBAL_TOAST } from '../page-kit';
import { leaveField } from './binding/leave-field';
import { byName, newMaps } from './definition/flatten';
import { endPending } from './effects';
import { Searchable } from './lookups/searchable';
import { openForm } from './open-form';

const openings = new Latest();

/** Begins to work on a form. Whichever was open before ends here. */
export function init(formID: Id): void {
  clear();
  forEachAction(({ init }) => init());
  Object.assign(openForm, {
    formID,
    inForm: true,
    signal: openings.begin(),
    storeData: {},
    formExtraStoreData: {},
    options: { status: -1, statusText: 'Ok' },
    editingToken: '',
    submittedMode: false,
    hasStoredAnswers: false,
    isHandedIn: false,
    recorded: null,
  });
  openForm.toast ??= GLOBAL_TOAST;
}

/**
 * Ends the work on a form: nothing hears its fields any more. Its answers stay in memory, for what
 * is still being saved.
 */
export function clear(): void {
  // A field that goes while somebody types in it would tell its text to the next form.
  leaveField();
  endPending();
  openForm.mediaObject?.pause();
  Object.assign(openForm, newMaps(), {
    formData: {},
    formEvent: {},
    formProcessList: {},
    formLabelHook: byName(),
    formMultipleLC: {},
    formID: 0,
    syncSFID: 0,
    loaded: false,
    activeElement: null,
    photoViewEle: null,
    canvasElement: null,
    mediaObject: null,
    submitModal: null,
  });
  forEachAction(({ destroy }) => destroy());
  openForm.inForm = false;
  openings.end();
  openForm.readOnly = false;
  openForm.dump.clear();
  Searchable.cleanup();
}

interface Bound {
  init(): void;
  destroy(): void;
}

/** In the order of the field types and their tables. */
function forEachAction(act: (action: Bound) => void): void {
  const types: Record<string, Bound>[] = Object.values(openForm.events);
  for (const actions of types) Object.values(actions).forEach(act);
}
