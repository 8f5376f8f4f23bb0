/** Files that go to the server at once. The answer holds what the server has made of them. */
import { paths } from '../../../api/file-tree/paths';
import { currentOpening, serverIDOf } from '../../../api/formsync/opening';
import type { Id } from '../../../core/values';
import { attachmentlist } from '../../../shell/attachments/attachment-list';
import { uploadAttachment } from '../../../shell/attachments/attachment-uploader';
import { answerOf } from '../../media';
import { openForm } from '../../open-form';
import { countText } from '../../page/counts';
import type { AnswerRecord, FormElement, Instance } from '../../types';

interface Attachment {
  ext: string;
  name: string;
  description: string;
  /** Its name in the company's folder. */
  file: string;
  id: Id;
  isNew?: true;
}

export interface AttachmentValue {
  /** By their ids. */
  files: Record<string, Attachment>;
}

type AttachmentAnswer = AnswerRecord & { value: AttachmentValue };

const attachmentsOf = (instance: Instance): Record<string, Attachment> =>
  (answerOf(instance) as AttachmentAnswer | undefined)?.value.files ?? {};

/** Sends the file that has been chosen, once people have given it a name. */
export async function add(input: HTMLInputElement): Promise<void> {
  const [chosen] = input.files ?? [];
  if (!chosen) return;
  const opening = currentOpening();
  const command = {
    type: 'form',
    post: 'uploadAttachmentV2',
    ext: chosen.name.slice(chosen.name.lastIndexOf('.') + 1),
    global: true,
    __uploadAPI: 'v2',
    sfID: await serverIDOf(opening),
  } as const;
  // People have seen what went wrong when they leave it.
  const stored = await uploadAttachment(chosen, command).catch(() => undefined);
  if (!stored || opening.signal.aborted) return;
  const { resourceID: id, extension: ext, name, description, file } = stored;
  attachmentsOf(openForm.getElement(input))[id] = { ext, name, description, file, id, isNew: true };
  updateView(input);
}

export function view(node: HTMLElement): void {
  const files = Object.values(attachmentsOf(openForm.getElement(node)));
  attachmentlist.openModal(
    files.map(({ id, file, name, description }) =>
      attachmentlist.createOption(id, paths.url.resource(file), name, description, 0),
    ),
  );
}

export const getAttachmentCount = countText(
  'files',
  'No Attachments',
  '1 Attachment',
  'Attachments',
);

export function updateView(node: Element): void {
  const { id, repeatedCount } = openForm.getElement(node);
  const count = openForm.getContainer(node)?.querySelector('.formAttachment-count');
  if (count)
    count.textContent = getAttachmentCount(openForm.formFlat[id] as FormElement, repeatedCount);
}
