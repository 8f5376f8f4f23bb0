import { fieldType } from '../field-type';

export const formText = fieldType({ type: 'formText' });
