/** Further instances of a section begin with the answers with which the form began. */
import { log_form_error } from '../../../api/base/log-error';
import { isEntry } from '../../answers/answer-at';
import { isRepeating, repeatsOf } from '../../fields/field-type';
import { entriesOf } from '../../fields/repeating';
import { openForm } from '../../open-form';
import {
  type AnswerData,
  type AnswerRecord,
  type FormElement,
  listed,
  type RepeatIndex,
  type Section,
} from '../../types';
import { entriesAt } from './entries';

/** Copies them into an instance. Tells whether there are entries among them. */
export function copyTemplate(section: Section, repeatIndex: RepeatIndex): boolean {
  const { templateData } = openForm.extraData ?? {};
  // Of several first instances nobody knows which one is meant.
  if (!templateData || String(Object.keys(templateData[section.id] ?? {})) !== '0') return false;
  let hasEntries = false;
  try {
    for (const question of listed(section.question)) {
      // The answer with the lowest index is taken; a question without any in the template keeps
      // what it has.
      const [first] = Object.values(templateData[question.id] ?? {});
      if (!first) continue;
      if (!isRepeating(question)) copy(first, question, repeatIndex);
      else if (copyEntries(question, repeatIndex, templateData)) hasEntries = true;
    }
  } catch (error) {
    // What was copied before the failure stays, and the questions after it are not copied. The
    // section can still be added.
    log_form_error(error);
  }
  return hasEntries;
}

function copyEntries(
  table: FormElement,
  repeatIndex: RepeatIndex,
  templateData: AnswerData,
): boolean {
  const answer = templateData[table.id]?.[0];
  // Keys that aren't those of entries are passed over.
  const entries = Object.entries(answer ? entriesOf(answer) : {}).filter(([key]) => isEntry(key));
  for (const [key, entry] of entries) {
    // In instance 2 the entry 0_3 becomes 2_3, so gaps in the template are kept.
    const newKey = `${repeatIndex}_${key.split('_')[1]}`;
    const isAsset = repeatsOf(table)?.entriesNameAssets;
    // The table needs a stored answer by now: without one entriesAt gives a new object, and the
    // entry would be lost. An ordinary entry holds its own key, so it takes the new one, whereas
    // an asset entry keeps its content.
    entriesAt(table.id, repeatIndex)[newKey] = isAsset ? entry : newKey;
    for (const child of listed(table.children)) {
      const answered = templateData[child.id]?.[key];
      if (!answered) throw new Error(`The template lacks element ${child.id} at ${key}`);
      copy(answered, child, newKey);
    }
  }
  return entries.length > 0;
}

function copy({ value }: AnswerRecord, element: FormElement, repeatIndex: RepeatIndex): void {
  openForm.prepareStore(element, repeatIndex);
  const answer = openForm.storeData[element.id]?.[repeatIndex];
  // Only the value is taken over, not whether the field is visible or required. It is cloned
  // because instances sharing one object would change each other's answers and the template.
  if (answer) answer.value = structuredClone(value);
  openForm.checkIfObjectIsValid(element.id, repeatIndex);
}
