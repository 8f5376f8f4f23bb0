import { fieldType } from '../field-type';

export const formLineSpace = fieldType({ type: 'formLineSpace' });
