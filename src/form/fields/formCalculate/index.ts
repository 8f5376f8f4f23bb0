import { fieldType } from '../field-type';

export const formCalculate = fieldType({ type: 'formCalculate' });
