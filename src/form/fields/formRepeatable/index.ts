import type { Id } from '../../../core/values';
import { openForm } from '../../open-form';
import type { RepeatIndex } from '../../types';
import { fieldType } from '../field-type';
import { entriesOf } from '../repeating';

/** How many entries a repeating element has. */
function getMax(id: Id, repeatIndex: RepeatIndex): number {
  const answer = openForm.storeData?.[id]?.[repeatIndex];
  return answer ? Object.keys(entriesOf(answer)).length : 0;
}

export const formRepeatable = fieldType({ type: 'formRepeatable', operations: { getMax } });
