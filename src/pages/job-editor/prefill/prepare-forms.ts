/*
 * Gets the answers and questions of a job's forms ready, so that the job's values can be written
 * into them. For each form it takes the answers at hand or the company's defaults, loads the
 * definition and walks down its sections to the questions. The `answers` and `questions` passed in
 * are changed in place. A failure stops the run and reaches the caller as one message for people.
 */
import { log_error } from '../../../api/base/log-error';
import { loadForm, loadFormDefault } from '../../../api/file/form-files';
import { bringForm } from '../../../api/form/resources';
import { asyncLIB, walkAlone } from '../../../core/task-runner';
import type { Id } from '../../../core/values';
import { type AnswerData, type Definition, listed } from '../../../form/types';
import { loadPart, waitFor } from '../../../page-kit';
import type { JobForms } from './write-answers';

const NOT_LOADED =
  "A form of this job couldn't be loaded, so the job has not been saved. Check your connection and try again.";

/** Sees to it that every question of these forms has an answer to write into. */
export async function prepareForms(
  formIDs: readonly Id[],
  { answers, questions }: Pick<JobForms, 'answers' | 'questions'>,
): Promise<void> {
  // A job without forms needn't load the form code.
  if (formIDs.length === 0) return;
  const [{ prepareStoreEx }] = await loadPart(() =>
    Promise.all([import('../../../form/answers/prepare'), import('../../../form/fields/list')]),
  );

  const prepare = async (formID: Id): Promise<void> => {
    // Where there are no answers yet, the server may write a list.
    const own = { ...(answers[formID] ?? (await firstAnswers(formID))) };
    // Both loads come before the first write, so a form that fails to load leaves its entries
    // untouched.
    const definition = (await loadForm(formID)) as Definition;
    answers[formID] = own;
    questions[formID] = {};
    for (const { subheader } of listed(definition.header)) {
      for (const section of listed(subheader)) {
        prepareStoreEx(own, section, 0);
        for (const question of listed(section.question)) {
          prepareStoreEx(own, question, 0);
          questions[formID][question.id] = question;
        }
      }
    }
  };

  const runner = new asyncLIB();
  const prepared = walkAlone(runner, 'jobnew', formIDs, prepare);
  // The cause goes to the log only; the caller gets the text above instead.
  await waitFor(prepared, 'Saving...').catch((failure) => {
    runner.stop();
    log_error(failure);
    throw new Error(NOT_LOADED);
  });
}

/** What the company has filled in for everybody; without that a form begins empty. */
async function firstAnswers(formID: Id): Promise<AnswerData> {
  // If the defaults can't be read, the form is fetched and they are tried once more. A second
  // failure gives empty answers and doesn't stop the save.
  return loadFormDefault(formID)
    .catch(async () => {
      await bringForm({ id: formID, reconfirm: false });
      return loadFormDefault(formID);
    })
    .catch(() => ({})) as Promise<AnswerData>;
}
