/*
 * Turns an attachment as the server sends it into a row for the attachment lists. Text is trimmed,
 * and a blank name for id 7 becomes 'Resource #7'. A csv gets an icon class in `smallfile`, other
 * files a picture address with `isImage`.
 */
import { paths } from '../../api/file-tree/paths';
import type { ServerAttachment } from '../../api/network/catalogue/company';
import type { Id } from '../../core/values';
import { extensionOf } from '../../platform/files/content-type';
import { type Attachment, PICTURES } from './attachment-list';

interface Row extends Attachment {
  key: Id;
  ext: string;
  flags: number;
}

/** What the row of an attachment shows, whatever list it stands in. */
export function serverAttachment(entry: ServerAttachment): Row {
  const { id, serving, thumb, flags } = entry;
  const ext = extensionOf(entry.file);
  // A `false` from the server turns into the text 'false' here, which the returned row blanks.
  const description = String(entry.description ?? '').trim();
  const picture = PICTURES.includes(ext) ? serving : thumb || paths.url.resourceThumbnail(id, ext);
  return {
    key: id,
    id,
    file: serving,
    ext,
    flags: Number(flags) || 0,
    ...(ext === 'csv'
      ? { smallfile: 'fi fi-csv' }
      : { smallfile: picture, isImage: true as const }),
    name: String(entry.name ?? '').trim() || `Resource #${id}`,
    description: description === 'false' ? '' : description,
  };
}
