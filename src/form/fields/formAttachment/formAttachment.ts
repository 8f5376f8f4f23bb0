import { mendValue } from '../../answers/mend';
import { lacksEntries } from '../../answers/missing';
import type { AnswerRecord } from '../../types';
import { drawNothing, fieldType, silent } from '../field-type';
import { type AttachmentValue, add, getAttachmentCount, updateView, view } from './attachments';
import formObject_formAttachment from './formObject_formAttachment.hbs';

const noFiles = (): Partial<AnswerRecord> => ({ value: { files: {} } });

export const formAttachment = fieldType({
  type: 'formAttachment',
  ...silent,
  row: formObject_formAttachment,
  cell: drawNothing,
  empty: { opened: noFiles, prefilled: noFiles, touched: noFiles },
  /** The server writes a record without entries as a list, and a list can't hold ids. */
  repair(answer): void {
    mendValue(answer, { files: {} });
    const value = answer.value as Partial<AttachmentValue>;
    if (!value.files || Array.isArray(value.files)) value.files = { ...value.files };
  },
  missing: lacksEntries('files', 'Please add attachments.'),
  helpers: { getAttachmentCount },
  actions: [
    { action: 'view', on: 'click', at: 'formAttachment-viewAttachments', run: view, reads: true },
    {
      action: 'add',
      on: 'click',
      at: 'formAttachment-import',
      as: 'triggerFile',
      /** The chooser opens by itself. Emptied, its input also tells of the same file again. */
      now(button: HTMLElement): void {
        const input = button.querySelector('input');
        if (input) input.value = '';
      },
    },
    {
      action: 'add',
      on: 'change',
      at: 'formAttachment-import-file',
      records: 'activeElement',
      run: add,
    },
  ],
  operations: { updateView },
});
