import { fieldType } from '../field-type';

export const formAttachment = fieldType({ type: 'formAttachment' });
