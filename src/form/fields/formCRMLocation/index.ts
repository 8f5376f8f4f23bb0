import { fieldType } from '../field-type';

export const formCRMLocation = fieldType({ type: 'formCRMLocation' });
