/** The form engine. Loading it puts its members into `quillaven.api.form`. */
import { api } from '../api';
import { log_form_error } from '../api/base/log-error';
import { getList, update } from '../api/db/form/catalogue';
import { dialogs } from '../platform/dialogs';
import { checkValue, checkVisibility } from './answers/first-state';
import { checkIfObjectIsValid, prepareStore, prepareStoreEx } from './answers/prepare';
import { loadStored } from './answers/stored';
import { eventsOf } from './binding/events';
import { exec } from './binding/exec';
import { extractEvent } from './definition/flatten';
import { load, loadPromise } from './definition/load';
import { loadforSubmittedMode } from './definition/submitted';
import type { FieldType } from './fields/field-type';
import { labelEmitter } from './fields/formLabel/mentions';
import { fieldTypes } from './fields/list';
import { formObject } from './instances';
import { legacyFields } from './legacy-fields';
import { queryBuilder } from './lookups/query';
import { Searchable } from './lookups/searchable';
import type { FormMembers } from './members';
import { openForm } from './open-form';
import './page/controls';
import './page/helpers';
import './page/sheet.css';
import { clear, init } from './life-cycle';
import { eleHelper, getContainer, getElement } from './page/element-around';
import { getFormGeocoords } from './page/heading';
import { _render, initContainer, render } from './page/render';
import { saving } from './saving';

// Texts and choices find theirs by name, as their settings have it.
import.meta.glob('./**/*.hbs', { eager: true });

/**
 * Takes one part of each type of field and keys it by the type's name. Two entries with the same
 * `type` would leave only the later one.
 */
const byType = <Part>(part: (field: FieldType) => Part): Record<string, Part> =>
  Object.fromEntries(fieldTypes.map((field) => [field.type, part(field)]));

/**
 * Logs first, then shows the first of `msg`, `message` and the error itself that is neither null
 * nor undefined. A thrown text has neither property and is therefore shown as it is.
 */
function fail(error?: unknown): void {
  log_form_error(error);
  const { msg, message } = (error ?? {}) as { msg?: unknown; message?: unknown };
  void dialogs.alert(String(msg ?? message ?? error));
}

const members: Omit<FormMembers, 'events' | 'objects'> = {
  init,
  clear,
  load,
  loadPromise,
  extractEvent: (element) => extractEvent(element, openForm),
  loadStored,
  loadforSubmittedMode,
  ...saving,
  fail,
  update: update.query,
  getList: getList.query,
  render,
  _render,
  initContainer,
  getFormGeocoords,
  getElement,
  getContainer,
  exec,
  labelEmitter,
  // Hands out the stored value itself, whereas `objects.formObject.getValue` makes a list of it.
  // Without an answer at exactly this index it gives false, so callers fall back with `||`.
  getValue(id, repeatIndex) {
    const answer = openForm.storeData?.[id]?.[repeatIndex];
    return answer ? answer.value : false;
  },
  setValue: formObject.setValue,
  prepareStore,
  prepareStoreEx,
  checkIfObjectIsValid,
  checkVisibility,
  checkValue,
  eleHelper,
};

// Fills the object that other modules have already imported instead of replacing it, so their
// references stay good. They may use these members only after this has run. Types without
// operations still get an empty object.
Object.assign(openForm, members, {
  events: byType(eventsOf),
  objects: {
    ...byType(({ operations = {} }) => operations),
    formObject,
  },
});

Object.assign(api, { searchable: Searchable, queryBuilder });
// Not the same object as `openForm.objects.formObject`, although the names match.
window.formObject = legacyFields;
