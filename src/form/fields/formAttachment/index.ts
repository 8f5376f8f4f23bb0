import { countText } from '../../page/counts';
import { fieldType } from '../field-type';

export const formAttachment = fieldType({
  type: 'formAttachment',
  helpers: {
    getAttachmentCount: countText('files', 'No Attachments', '1 Attachment', 'Attachments'),
  },
});
