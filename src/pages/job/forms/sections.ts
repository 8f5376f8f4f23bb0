import { find } from '../../../page-kit';
import { isAtWork, visit } from '../visit';

/** The lists of the job's forms are on screen while the worker is at work on it. */
export function showFormSections(): void {
  const { hasWebForms, hasSafetyFirst } = visit;
  const isWorking = isAtWork();
  find(document, '#webFormForms').hidden = !isWorking || !hasWebForms;
  find(document, '#safetyFirstForms').hidden = !isWorking || !hasSafetyFirst;
  find(document, '#jobedit_formlistparent').hidden = !isWorking;
}
