import { fieldType } from '../field-type';

export const formRow = fieldType({ type: 'formRow' });
