import { fieldType } from '../field-type';

export const formCRM = fieldType({ type: 'formCRM' });
