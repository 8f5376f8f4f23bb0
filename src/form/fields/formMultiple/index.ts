import { fieldType } from '../field-type';

export const formMultiple = fieldType({ type: 'formMultiple' });
