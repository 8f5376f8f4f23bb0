/** Pictures from the form and from the company's documents, to draw on. */
import { downloader } from '../../api/background/downloader';
import type { CompanyDocument } from '../../api/db/resources/document';
import type { DocumentFilter } from '../../api/db/resources/list';
import { resources } from '../../api/db/resources/resources';
import { exists } from '../../api/file-tree/data-files';
import { type Id, isSetId } from '../../core/values';
import { openForm } from '../../form/open-form';
import { pageObject } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { fileOf } from '../documents/download';

/**
 * Lower case and without dots, since isPicture lowers the extension before it looks it up here.
 * The picker gets the same list.
 */
const TYPES = ['png', 'jpg', 'jpeg', 'gif', 'bmp'];

/** What the field wants behind its drawings: one of the form's icons or a document. */
export async function backgroundOf(
  resourceEntry: Id | null | undefined,
  autoLegend: string,
  folder: string,
): Promise<File | undefined> {
  if (resourceEntry !== 'auto')
    return isSetId(resourceEntry) ? documentFile(resourceEntry) : undefined;
  if (!autoLegend) return undefined;
  const icon = `${autoLegend}.png`;
  // What the download returns isn't used: the lookup in the folder decides whether there is a
  // picture, so it has to wait for the download.
  await openForm.downloadIcon(openForm.formID, { file: icon });
  const file = await exists(folder, icon);
  if (!file) console.error(`The picture ${icon} can't be had.`);
  return file;
}

async function documentFile(id: Id): Promise<File | undefined> {
  const document = await resources.fetchData.promise(id);
  if (!document.file) return undefined;
  // Only 0 and what converts to it, such as '0', null or an empty text, count as not downloaded.
  // An undefined value becomes NaN and passes as current, so the file is then looked for first.
  const isCurrent = Number(document.downloaded) !== 0;
  const file = isCurrent ? await fileOf({ file: document.file }) : undefined;
  if (file) return file;
  // The document is asked for first and then forced by its key, which is `resource_7` for id 7.
  downloader.resource(id, document.name ?? '');
  await downloader.forceDownloadFromQueue(`resource_${id}`);
  return fileOf({ file: document.file });
}

/** Offers the pictures that are attached to the form's job. */
export async function offerAttachments(draw: (file: File) => void): Promise<void> {
  const { jobID } = openForm;
  if (!isSetId(jobID)) return;
  const ofJob = { jobID, onlyJob: true };
  const { documents } = await resources.list.promise(null, ofJob);
  const [first, ...others] = Object.values(documents);
  if (!first) return;
  const question = 'There are attachments available for this Job, would you like to import?';
  if ((await dialogs.confirm(question, 'Import', 'Yes,No')) !== 1) return;
  // Only a sole picture with the mark 1 is drawn at once. Two attachments, another type or a file
  // that can't be found lead to the picker.
  const only = others.length === 0 && isPicture(first) && Number(first.downloaded) === 1;
  const file = only ? await fileOf(first) : undefined;
  if (file) draw(file);
  else await pickPicture(draw, ofJob);
}

/**
 * `Plan.JPG` gives `jpg`. A name without a dot is compared whole, because lastIndexOf then gives
 * -1.
 */
const isPicture = ({ file }: CompanyDocument): boolean =>
  TYPES.includes(file.slice(file.lastIndexOf('.') + 1).toLowerCase());

export async function pickPicture(
  draw: (file: File) => void,
  filter: DocumentFilter,
): Promise<void> {
  await (await pageObject('resourcelistPage')).popup(draw, TYPES, filter);
}
