import { myNS } from '../../namespace';
import { isSecretName } from '../base/secret-names';
import { NO_CONNECTION, TIMED_OUT } from './errors';
import { header, postPromise } from './gateway';

const QUIET_TIME = 500;
/** A broken line can't carry a report about itself. */
const NOT_WORTH_SENDING = new Set(
  ['', '{}', 'Error.', TIMED_OUT, NO_CONNECTION].flatMap((text) => [text, JSON.stringify(text)]),
);

let waiting: ReturnType<typeof setTimeout> | undefined;

/** Sends an error to the company server's log: of a burst of errors, the last one. */
export function submitError(message: string): void {
  clearTimeout(waiting);
  waiting = setTimeout(() => send(message), QUIET_TIME);
}

function send(message: string): void {
  if (!message || NOT_WORTH_SENDING.has(message)) return;
  const report = { type: 'request', post: 'submitError', string: message, POSTDATA: pageText() };
  myNS.session.hideIndicator = true;
  postPromise(header(report), false)
    .catch(() => {})
    .finally(() => {
      myNS.session.hideIndicator = false;
    });
}

/** What stood in the page's fields when it happened, without the secrets among them. */
function pageText(): string {
  const fields = document.querySelectorAll<
    HTMLInputElement | HTMLSelectElement | HTMLTextAreaElement
  >('input[name], select[name], textarea[name]');
  const shown = [...fields].filter(
    (field) =>
      !('checked' in field && /checkbox|radio/.test(field.type) && !field.checked) &&
      ![field.type, field.name, field.id, field.autocomplete].some(isSecretName),
  );
  return JSON.stringify(Object.fromEntries(shown.map(({ name, value }) => [name, value])));
}
