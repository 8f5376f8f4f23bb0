import { log_form_error } from '../../../api/base/log-error';
import type { Id } from '../../../core/values';
import { instancesBeside } from '../../instances/repeats';
import { openForm } from '../../open-form';
import type { RepeatIndex } from '../../types';
import type { TextValue } from './answer';

/** Shows a new text in the fields that copy it. */
export function copyToEvent(id: Id, repeatIndex: RepeatIndex): void {
  const targets = Object.values(openForm.formCopyFromEvent[id] ?? {});
  if (targets.length === 0) return;
  const { getRepeatedIndex, setValue } = openForm.objects.formObject;
  const text = textAt(id, repeatIndex);
  try {
    for (const target of targets) {
      for (const index of instancesBeside(target, id, repeatIndex)) {
        // Two fields may copy each other: then the second has nothing to tell the first.
        if (textAt(target, getRepeatedIndex(target, index)) !== text) setValue(target, index, text);
      }
    }
  } catch (error) {
    log_form_error(error);
  }
}

const textAt = (id: Id, repeatIndex: RepeatIndex | false): string | undefined =>
  (openForm.storeData[id]?.[String(repeatIndex)]?.value as TextValue | undefined)?.text;
