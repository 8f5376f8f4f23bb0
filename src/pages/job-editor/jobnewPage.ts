/*
 * Puts the editor's functions, gathered from its modules, onto one object and hooks the page up.
 * Object.assign writes into `editor` and returns it, so `jobnewPage` and `editor` are the same
 * object, and its methods sit beside the state that the other modules read and change. Importing
 * this module also registers the start of the page and the click that leads back.
 */
import { on, pages } from '../../page-kit';
import { searchBilling, selectBilling } from './customer/client';
import { searchLead } from './customer/lead';
import { btnDeliveryLocation } from './details/delivery';
import {
  changeLocationIntoDropdown,
  saveNewLocation,
  selectJobLocationDropdown,
} from './details/location';
import { popupateZoneList, selectZoneDropdown } from './details/zone';
import { editor } from './editor';
import { attachChosen, detach } from './forms/attached-forms';
import { init } from './init';
import { onSaveInvoiceTemplate, selectInvoice, selectInvoiceDropdown } from './invoice/choice';
import { selectJobType } from './job-type';
import { newFromCRM, newFromInvoice, open, openFromLead, openModal } from './open';
import { calcNextDate } from './recurrence/rows';
import { leave, redirectPage } from './return';
import { _savePerform, performSave, save, setValue } from './save';
import './job-editor.css';

/** The form in which jobs are made, changed and repeated, on a page of its own or over another. */
export const jobnewPage = Object.assign(editor, {
  open,
  openModal,
  newFromCRM,
  newFromInvoice,
  openFromLead,
  init,

  // Adding needs the kind of form, so each of these names its own; the three ways of deleting
  // share `detach`.
  addForm: () => attachChosen('jobForm'),
  addSafetyForm: () => attachChosen('safetyForm'),
  addWebForm: () => attachChosen('webForm'),
  deleteForm: detach,
  deleteSafetyForm: detach,
  deleteWebForm: detach,

  selectJobType,
  selectInvoiceDropdown,
  selectInvoice,
  onSaveInvoiceTemplate,
  selectIntervalType: calcNextDate,
  calcNextDate,

  searchBilling,
  selectBilling,
  searchLead,
  changeLocationIntoDropdown,
  selectJobLocationDropdown,
  saveNewLocation,
  popupateZoneList,
  selectZoneDropdown,
  btnDeliveryLocation,

  save,
  _savePerform,
  create: { setValue },
  performSave,
  redirectPage,
});

// A popup doesn't come through here: showPopup calls `init` itself.
pages.onInit('jobnew', init);
on(document, 'click', '.jobedit-back', () => void leave());
