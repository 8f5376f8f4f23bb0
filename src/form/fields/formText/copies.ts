import { log_form_error } from '../../../api/base/log-error';
import { type Id, sameId } from '../../../core/values';
import { instancesBeside } from '../../instances/repeats';
import { openForm } from '../../open-form';
import type { RepeatIndex } from '../../types';
import type { TextValue } from './answer';
import { formatOf, typedOf } from './format';
import { settingsOf } from './shown';

/** Shows a new text in the fields that copy it. Those with the same format get what was typed, or it would come twice. */
export function copyToEvent(id: Id, repeatIndex: RepeatIndex): void {
  const targets = Object.values(openForm.formCopyFromEvent[id] ?? {});
  if (targets.length === 0) return;
  const { getRepeatedIndex, setValue } = openForm.objects.formObject;
  const value = valueAt(id, repeatIndex);
  const text = value?.text;
  try {
    const settings = settingsOf(id);
    const typed = value && typedOf(settings, value);
    for (const target of targets) {
      const copied = formatOf(settingsOf(target)) === formatOf(settings) ? typed : text;
      const isSource = sameId(settings.copyFrom, target);
      for (const index of instancesBeside(target, id, repeatIndex)) {
        const there = valueAt(target, getRepeatedIndex(target, index))?.text;
        // Two fields may copy each other: then the second has nothing to tell the first.
        if (there !== text && !(isSource && there === typed)) setValue(target, index, copied);
      }
    }
  } catch (error) {
    log_form_error(error);
  }
}

const valueAt = (id: Id, repeatIndex: RepeatIndex | false): TextValue | undefined =>
  openForm.storeData[id]?.[String(repeatIndex)]?.value as TextValue | undefined;
