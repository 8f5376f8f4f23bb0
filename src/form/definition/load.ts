import { callBack } from '../../api/base/callbacks';
import { log_form_error } from '../../api/base/log-error';
import { file } from '../../api/file/file';
import { waitFor } from '../../page-kit';
import { prepareRecorded, prepareStore } from '../answers/prepare';
import { formEvent } from '../behaviour/rules/form-event';
import type { RulesFile } from '../behaviour/rules/rules-file';
import type { Fail } from '../members';
import { openForm } from '../open-form';
import type { AnswerData, Definition } from '../types';
import { flatten, newMaps } from './flatten';

/** Reads the open form's definition and gets it ready to be answered. Done once for each opening. */
export const loadPromise = async (answers?: AnswerData | null): Promise<Definition> =>
  openForm.loaded ? (openForm.formData as Definition) : readDefinition(answers ?? {});

export function load(
  success?: (definition: Definition) => void,
  fail: Fail = openForm.fail,
  answers?: AnswerData | null,
): void {
  if (openForm.loaded) success?.(openForm.formData as Definition);
  else void callBack(loadPromise(answers), success, fail);
}

async function readDefinition(answers: AnswerData): Promise<Definition> {
  const { formID, signal } = openForm;
  const { load } = file;
  const rulesFile = load.formEvent(formID).catch(() => undefined);
  // What the device lacks comes from the server, and nobody has to wait for it.
  const definition = (await waitFor(load.form(formID), 'Loading')) as Definition;
  if (signal.aborted) throw new Error('Another form has been opened.');
  try {
    takeDefinition(definition, answers);
  } catch (error) {
    log_form_error(error);
    throw error;
  }
  const rules = await waitFor(rulesFile, 'Loading').catch(() => undefined);
  if (!signal.aborted) takeRules(rules);
  return definition;
}

/**
 * Makes a definition and its answers those of the open form.
 * @param recorded the answers with which it was handed in, if it was
 */
export function takeDefinition(
  definition: Definition,
  answers: AnswerData,
  recorded: AnswerData = answers,
): void {
  const { submittedMode, isHandedIn } = openForm;
  const maps = newMaps();
  Object.assign(openForm, maps, {
    loaded: true,
    loading: true,
    formData: definition,
    storeData: answers,
    recorded: submittedMode || isHandedIn ? structuredClone(recorded ?? {}) : null,
  });
  let answered: ReturnType<typeof flatten>;
  try {
    answered = flatten(definition, maps);
  } finally {
    openForm.loading = false;
  }
  const prepare = openForm.recorded ? prepareRecorded : prepareStore;
  for (const element of answered) prepare(element, 0);
}

/** Without a usable rules file the form opens without rules. */
export function takeRules(rules: unknown): void {
  openForm.eventV1 = null;
  if (!rules) return;
  openForm.formEvent = rules as Record<string, unknown>;
  try {
    openForm.eventV1 = new formEvent(openForm.formEvent as RulesFile);
  } catch (error) {
    log_form_error(error);
  }
}
