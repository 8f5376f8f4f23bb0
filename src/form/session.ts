import type { Id } from '../core/values';
import { GLOBAL_TOAST } from '../page-kit';
import { leaveField } from './binding/leave-field';
import { byName, newMaps } from './definition/flatten';
import { endPending } from './effects';
import { fieldTypeOf } from './fields/field-type';
import { Searchable } from './lookups/searchable';
import type { ElementDescriptor } from './members';
import { openForm } from './open-form';

/** Begins to work on a form. Whichever was open before ends here. */
export function init(formID: Id): void {
  clear();
  forEachAction(({ init }) => init());
  Object.assign(openForm, {
    formID,
    inForm: true,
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

const descriptors = new WeakMap<Element, ElementDescriptor>();

/** Which instance of which element a node belongs to. */
export function getElement(node: Element): ElementDescriptor {
  const element = node.closest('[form-id]');
  const known = element && descriptors.get(element);
  if (known) return known;
  const attribute = (name: string): string => element?.getAttribute(name) ?? '';
  const type = attribute('objecttype');
  const descriptor: ElementDescriptor = {
    id: attribute('form-id'),
    repeatedCount: attribute('repeatedcount'),
    name: attribute('objectname'),
    type,
  };
  for (const name of fieldTypeOf(type)?.attributes ?? []) {
    descriptor[name] = attribute(name.toLowerCase());
  }
  if (element) descriptors.set(element, descriptor);
  return descriptor;
}

/** The container of the instance that a node belongs to; the node itself when it is one. */
export const getContainer = (node: Element): HTMLElement | null =>
  node.closest<HTMLElement>('.object-container');

/** The text that people see beside a ticked box, or of a list's chosen option. */
function getValue(node: Element): string | undefined {
  if (node instanceof HTMLSelectElement) {
    return [...node.options].find(({ value }) => value === node.value)?.text ?? '';
  }
  if (!(node instanceof HTMLInputElement && node.type === 'checkbox')) return undefined;
  let next = node.nextElementSibling;
  while (next && !next.matches('.item-inner')) next = next.nextElementSibling;
  return next?.textContent ?? '';
}

export const eleHelper = { getValue };
