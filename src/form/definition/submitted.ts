import { log_form_error } from '../../api/base/log-error';
import type { AnswerData, Definition } from '../types';
import { takeDefinition, takeRules } from './load';

/** Takes a form that the server holds, with its answers and rules as they came. */
export function loadforSubmittedMode(
  definition: Definition,
  answers: AnswerData,
  rules?: unknown,
  recorded?: AnswerData,
): void {
  try {
    takeDefinition(definition, answers, recorded);
  } catch (error) {
    log_form_error(error);
  }
  takeRules(rules);
}
