/** A field's signature: strokes on a pad, or the picture that the worker has with the company. */

import { log_form_error } from '../../../api/base/log-error';
import { exists } from '../../../api/file-tree/data-files';
import { paths } from '../../../api/file-tree/paths';
import { WEBSITE_NAME } from '../../../deployment';
import { find, SignaturePad } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { currentSession } from '../../../records/session';
import { openForm } from '../../open-form';
import { answerAround, sameAnswer } from '../../opening';
import type { AnswerRecord } from '../../types';

/**
 * Holds strokes or a picture. Whoever changes the one replaces the whole value, so the other goes
 * with it.
 */
export interface SignatureValue {
  json?: unknown;
  base64?: string;
}

const OVERWRITE = 'Are you sure you wish to resign? This will clear out the previous signature.';
const NO_STAMP = `There is no preset signature made, please upload a signature on the user page of the management portal (${WEBSITE_NAME}).`;

export function mount(inside: HTMLElement): void {
  for (const host of inside.querySelectorAll<HTMLElement>('.signature-init')) {
    // One signature that can't be shown is logged, and the others still get their turn.
    try {
      show(host);
    } catch (error) {
      log_form_error(error);
    }
  }
}

/**
 * Reads the answer from the store at the time of the call, so it serves for the first drawing and
 * again after a replacement.
 */
function show(host: HTMLElement): void {
  const { id, repeatedCount } = openForm.getElement(host);
  const answer = openForm.storeData[id]?.[repeatedCount] as
    | AnswerRecord<SignatureValue>
    | undefined;
  const { json, base64 } = answer?.value ?? {};
  // A picture needs both its flag and its text. In all other cases a pad appears, with the stored
  // strokes if there are any, and reports what is drawn to setData.
  if (!answer?.hasBase64 || !base64) {
    new SignaturePad(host, { strokes: json, readOnly: openForm.readOnly, onUpdate: setData });
    return;
  }
  const stamp = new Image();
  stamp.src = base64;
  stamp.alt = 'Signature';
  // Takes out whatever the host held before, such as a pad.
  host.replaceChildren(stamp);
}

/** Stores what has been drawn on the pad around a node. */
export function setData(pad: Pick<SignaturePad, 'strokes'>, node: Element): void {
  const answer = answerAround<SignatureValue>(node);
  if (answer) answer.value = { json: pad.strokes };
}

export async function resign(node: HTMLElement): Promise<void> {
  // Taken before the question, while the node still belongs to the form in which it was pressed.
  const replace = replacer(node);
  // Buttons count from 1, so 1 is "Yes". Any other result leaves the signature alone.
  if ((await dialogs.confirm(OVERWRITE, 'Overwrite?', 'Yes,No')) === 1) replace({ json: [] });
}

export async function resignWithStamp(node: HTMLElement): Promise<void> {
  const replace = replacer(node);
  const { userID } = currentSession();
  if ((await dialogs.confirm(OVERWRITE)) !== 1) return;
  // The file is looked for only after a yes. Finding and reading it take time as well, and the
  // check inside `replace` covers that wait too.
  const stamp = await exists(paths.load.user(userID), 'signature.base64');
  if (stamp) replace({ base64: await stamp.text() });
  else void dialogs.alert(NO_STAMP, 'No Signature Found');
}

/** Puts another signature in place of the one beside a node, unless its answer has gone meanwhile. */
function replacer(node: HTMLElement): (value: SignatureValue) => void {
  const answer = answerAround<SignatureValue>(node);
  // Gives a test to be run later, once the waiting is over.
  const isThere = sameAnswer(openForm.getElement(node));
  return (value) => {
    if (!answer || !isThere()) return;
    answer.value = value;
    // The flag follows the value: `{ json: [] }` removes it, and the field shows a pad again.
    if (value.base64) answer.hasBase64 = true;
    else delete answer.hasBase64;
    // Comes last, because show reads value and flag from the store.
    const container = openForm.getContainer(node);
    if (container) show(find(container, '.signature-init'));
  };
}
