import { fieldType } from '../field-type';

export const formBarcode = fieldType({ type: 'formBarcode' });
