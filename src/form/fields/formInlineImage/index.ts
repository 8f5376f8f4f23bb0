import { fieldType } from '../field-type';

export const formInlineImage = fieldType({ type: 'formInlineImage' });
