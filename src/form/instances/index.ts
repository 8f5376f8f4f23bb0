import { validate } from '../behaviour/required';
import { handleLinkedList } from '../fields/formMultiple/linked';
import type { FormObjectOperations } from '../members';
import { appendError, fadeOutEl, getObjectDOM, triggerChange } from './containers';
import { addRepeatableEntry, clearRepeatable } from './entries';
import {
  dataIsRepeatable,
  dataIsRepeatInRepeat,
  getRepeatedIndex,
  getRepeatedIndexs,
  hasRepeatedEntries,
  isRepeatable,
  isRepeatInRepeat,
} from './repeats';
import { getValue, setValue } from './values';
import { isVisible, setRequired, setVisible } from './visibility';

/** Reads and changes one instance of an element, whatever its type: `objects.formObject`. */
export const formObject: FormObjectOperations = {
  getValue,
  setValue,
  setRequired,
  isVisible,
  setVisible,
  getRepeatedIndex,
  getRepeatedIndexs,
  getObjectDOM,
  appendError,
  fadeOutEl,
  triggerChange,
  dataIsRepeatable,
  dataIsRepeatInRepeat,
  isRepeatable,
  isRepeatInRepeat,
  hasRepeatedEntries,
  validate,
  handleLinkedList,
  addRepeatableEntry,
  clearRepeatable,
};
