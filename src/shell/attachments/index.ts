import { openOnline } from '../../api/file/open-online';
import { attachmentlist } from './attachment-list';
import { uploadAttachment } from './attachment-uploader';
import { pdfThumbnail } from './pdf-thumbnail';

/** Files that the company keeps with a form, an invoice or an asset: members of `quillaven.api`. */
export const attachments = {
  behaviours: {
    fileupload: { PromisePDFThumbnail: pdfThumbnail, PromiseFileUpload: uploadAttachment },
    openAttachment: (url: string): Promise<void> => openOnline(url),
  },
  components: { attachmentlist },
};
