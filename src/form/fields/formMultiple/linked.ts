import { log_form_error } from '../../../api/base/log-error';
import { getRepeatedIndex, instancesBeside } from '../../instances/repeats';
import { openForm } from '../../open-form';
import { addOther, withdraw } from './added';
import { type Control, tapped } from './controls';

/** What is ticked in a choice can be chosen in those that are linked to it. */
export function handleLinkedList(control: Control): void {
  try {
    const { id, repeatedCount } = openForm.getElement(control);
    const option = tapped(control);
    if (!option) return;
    // A list has nothing to tick: it offers nothing to others.
    const isTicked = control instanceof HTMLInputElement && option.isOn;
    for (const linked of Object.values(openForm.formLinkedList[id] ?? {})) {
      for (const beside of instancesBeside(linked, id, repeatedCount)) {
        const index = getRepeatedIndex(linked, beside);
        if (index === false) continue;
        const choice = { id: linked, repeatedCount: index };
        if (isTicked) addOther(choice, option.text, true);
        else withdraw(choice, option.text);
      }
    }
  } catch (error) {
    log_form_error(error);
  }
}
