import { fieldType } from '../field-type';

export const formSignature = fieldType({ type: 'formSignature' });
