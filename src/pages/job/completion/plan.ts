import type { SavedForm } from '../../../api/db/form/saved';
import type { FormMaps, OpenJob } from '../visit';

type FormState = Pick<SavedForm, 'id' | 'formID' | 'status'>;
type Requirements = FormMaps & Pick<OpenJob, 'singleSubmission'>;

/** What completing a job takes. */
export interface Plan<Form> {
  /** The forms that are still to be handed in, in the order in which they were begun. */
  ready: Form[];
  /** Whether every form that the job requires will have been handed in after that. */
  isWhole: boolean;
}

const IN_PROGRESS = 0;
const READY = 1;

/** Nothing when the worker has to fill in forms first. Those for the client are not required. */
export function planCompletion<Form extends FormState>(
  { forms = {}, safetyForms = {}, singleSubmission }: Requirements,
  saved: readonly Form[],
): Plan<Form> | undefined {
  const safety = Object.values(safetyForms).map(String);
  const required = [...Object.values(forms).map(String), ...safety];
  const finished = saved.filter((form) => !isInProgress(form));
  const done = finished.map(({ formID }) => String(formID));
  const missing = required.filter((formID) => !done.includes(formID));

  // 0: all forms of the job go in together.
  if (Number(singleSubmission) === 0) {
    const lacksSafetyForm = missing.some((formID) => safety.includes(formID));
    if (finished.length < saved.length) return undefined;
    if (missing.length > 0 && !lacksSafetyForm) return undefined;
  }
  if (required.length > 0 && finished.length === 0) return undefined;
  const ready = finished.filter(({ status }) => Number(status) === READY);
  return { ready: ready.sort((a, b) => a.id - b.id), isWhole: missing.length === 0 };
}

const isInProgress = ({ status }: FormState): boolean => Number(status) === IN_PROGRESS;

/** Whether the worker has filled in everything there is to fill in. */
export const isFilledIn = (job: OpenJob, saved: readonly FormState[]): boolean =>
  saved.length > 0 && !saved.some(isInProgress) && planCompletion(job, saved)?.isWhole === true;
