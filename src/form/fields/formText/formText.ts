/*
 * Puts the text field together from the modules beside it and names the page events that reach
 * them. An input passes through several of these in turn: takeInHand on focusin, keepCase and
 * storeTyped while somebody types, setData on change and putDown on focusout. They share the
 * record of inputs in hand that shown.ts keeps, by which it tells typed text from formatted text.
 */
import { sameId } from '../../../core/values';
import { pickDate, pickTime } from '../../../page-kit/date-fields';
import '../../../page-kit/number-inputs';
import { link } from '../../definition/links';
import { positionLines } from '../../page/details';
import { fieldType } from '../field-type';
import { textField, textOf } from '../text-field';
import { amount } from './amount';
import { empty, enter, prepare, repair, type TextValue } from './answer';
import { copyToEvent } from './copies';
import { inputOf } from './input';
import { openLink } from './link';
import { firstResult, missingIfLocked, searchFor, searchSoon } from './lookup';
import { resize, showMap } from './map-pin';
import { cell, mount, row, shown } from './markup';
import { findPlace, setLatLng, setValueFromFetch, updateView } from './place';
import { takeInHand } from './shown';
import { putDown, setData, setValue, storeTyped } from './store';
import './text-field.css';
import { isNumberKey, keepCase, limitTyping, tellUnread } from './typing';

/**
 * The class by which mount in markup.ts finds the inputs too. The number entry below listens on
 * formText-numberFormat instead, which variantOf gives to number and currency fields.
 */
const at = 'formText-input';
const records = 'activeElement';

/**
 * The spread of textField comes early, so what is named after it wins. Two functions go by the
 * name setValue: enter for the type itself, the one from store.ts among the operations.
 */
export const formText = fieldType({
  type: 'formText',
  ...textField,
  empty,
  repair,
  prepare,
  amount,
  missingIfLocked,
  setValue: enter,
  // Links run from source to copy, as copyToEvent looks them up: if field 12 has copyFrom 7, it is
  // linked under 7. A field that names itself is left out.
  index({ id, content }, { formCopyFromEvent }): void {
    if (!sameId(content.copyFrom, id)) link(formCopyFromEvent, content.copyFrom, id);
  },
  row,
  cell,
  shown,
  mount,
  control: inputOf,
  legacyValue: textOf,
  details: (value) => positionLines(value as TextValue),
  attributes: ['choiceType'],
  actions: [
    { action: 'maxLength', on: 'input keypress', at, now: limitTyping },
    { action: 'numberFormat', on: 'keydown', at: 'formText-numberFormat', now: isNumberKey },
    {
      action: 'webLink',
      on: 'click',
      at: 'formText-button-open',
      records,
      run: openLink,
      reads: true,
    },
    { action: 'change', on: 'change', at, records, run: setData },
    // What is dictated comes without keys.
    {
      action: 'change',
      as: 'eventKeyup',
      on: 'keyup input',
      at,
      records,
      delay: 500,
      run: storeTyped,
    },
    { action: 'change', as: 'eventInput', on: 'input', at, records, now: keepCase },
    { action: 'change', as: 'eventFocusin', on: 'focusin', at, now: takeInHand },
    // Once its text is stored.
    {
      action: 'change',
      as: 'eventFocusout',
      on: 'focusout',
      at,
      delay: 50,
      key: 'case',
      run: putDown,
    },
    { action: 'change', as: 'eventUnread', on: 'unread', at, now: tellUnread },
    { action: 'showMapClick', on: 'click', at: 'formText-showMap', run: showMap },
    { action: 'locationClick', on: 'click', at: 'formText-location', run: findPlace },
    {
      action: 'lookupList',
      on: 'touchstart keyup',
      at: 'formText-lookup',
      now: searchSoon,
      run: searchFor,
    },
    {
      action: 'lookupList',
      as: 'eventLookupTrigger',
      on: 'lookuptrigger',
      at: 'formText-lookup',
      now: firstResult,
    },
    { action: 'androidDate', on: 'click', at: 'formText-date', records, run: pickDate },
    { action: 'androidTime', on: 'click', at: 'formText-time', records, run: pickTime },
  ],
  members: { showMapClick: { resize } },
  operations: {
    setData,
    setValue,
    updateView,
    setLatLng,
    setValueFromFetch,
    copyToEvent,
  },
});
