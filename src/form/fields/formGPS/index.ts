import { fieldType } from '../field-type';

export const formGPS = fieldType({ type: 'formGPS' });
