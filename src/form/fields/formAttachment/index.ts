/*
 * Defines the attachment field by its empty answer, its check for missing files and the wording of
 * its count.
 */
import { lacksEntries } from '../../answers/missing';
import { countText } from '../../page/counts';
import type { AnswerRecord } from '../../types';
import { fieldType } from '../field-type';

/**
 * Makes a new record at each call, so no two answers share one files object.
 */
const noFiles = (): Partial<AnswerRecord> => ({ value: { files: {} } });

export const formAttachment = fieldType({
  type: 'formAttachment',
  empty: { opened: noFiles, prefilled: noFiles, touched: noFiles },
  missing: lacksEntries('files', 'Please add attachments.'),
  helpers: {
    getAttachmentCount: countText('files', 'No Attachments', '1 Attachment', 'Attachments'),
  },
});
