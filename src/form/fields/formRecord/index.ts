import { fieldType } from '../field-type';

export const formRecord = fieldType({ type: 'formRecord' });
