import { fieldType } from '../field-type';

export const formPayment = fieldType({ type: 'formPayment' });
