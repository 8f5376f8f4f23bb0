import { fieldType } from '../field-type';

export const formPageSplit = fieldType({ type: 'formPageSplit' });
