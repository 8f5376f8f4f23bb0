import { fieldType } from '../field-type';

export const formAsset = fieldType({ type: 'formAsset' });
