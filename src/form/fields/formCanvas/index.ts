import { fieldType } from '../field-type';

export const formCanvas = fieldType({ type: 'formCanvas' });
