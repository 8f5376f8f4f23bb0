import { fieldType } from '../field-type';

export const formPhoto = fieldType({ type: 'formPhoto' });
