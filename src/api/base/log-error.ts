import { myNS, quillaven } from '../../namespace';
import { isSecretName, withoutSecrets } from './secret-names';

/**
 * Reports an error to the company server's log. It may be called from anywhere, with anything, at
 * any time, and never throws: an error on the way to the log is nobody's business.
 */
export function log_error(value: unknown): void {
  if (value === undefined || value === null) return;
  report(() => {
    const text = reportText(value);
    console.error(text);
    return text;
  });
}

/** The page's handler of errors that nothing else caught. */
export function logUncaughtError(
  message: unknown,
  source?: string,
  line?: number,
  column?: number,
  error?: unknown,
): void {
  if (error) log_error(error);
  else report(() => withoutSecrets(`${message}\n${source}\n${line}\n${column}\n`));
}

/** What browsers say of a request that got no answer. Newer ones name the host behind it. */
const noAnswer = /^(Failed to fetch|Load failed)( \(|$)/;

/**
 * The page's handler of promises whose failure nobody caught. A request that nobody waits for may
 * fail: the drawing kit asks for a picture by which its maker counts pages, and goes on without.
 */
export function logUncaughtRejection({ reason }: Pick<PromiseRejectionEvent, 'reason'>): void {
  if (!(reason instanceof TypeError && noAnswer.test(reason.message))) log_error(reason);
}

function report(text: () => string): void {
  try {
    quillaven.api.network.request.submitError(text());
    myNS.session.hideIndicator = false;
  } catch {
    // Reporting it would only come back here.
  }
}

function reportText(value: unknown): string {
  return JSON.stringify(value, (name, inner) => {
    if (isSecretName(name)) return undefined;
    if (typeof inner === 'string') return withoutSecrets(inner);
    return inner instanceof Error ? errorFields(inner) : inner;
  });
}

/** An error keeps its message, stack and cause where plain serialisation doesn't look. */
function errorFields(error: Error): Record<string, unknown> {
  const own = Object.getOwnPropertyNames(error).map((name) => [name, Reflect.get(error, name)]);
  return { message: error.message, stack: error.stack, ...Object.fromEntries(own) };
}

/** What tells of the state in which the open form was. */
const formState = [
  'storeID',
  'submittedMode',
  'formExtraData',
  'formExtraStoreData',
  'submittedModeCompliance',
  'inRender',
  'firstRun',
  'formSaveID',
  'formID',
  'jobID',
  'kioskMode',
  'options',
];

/** Reports an error of the open form, with the form's state. What was thrown may be anything. */
export function log_form_error(thrown: unknown): void {
  const form = quillaven.api?.form ?? {};
  const state = Object.fromEntries(formState.map((name) => [name, Reflect.get(form, name)]));
  const error = typeof thrown === 'object' ? { ...thrown } : { error: thrown };
  const stack = (thrown as Error | undefined)?.stack;
  log_error({ ...state, ...(stack ? { stack } : { ...error, stack: new Error().stack }) });
}
