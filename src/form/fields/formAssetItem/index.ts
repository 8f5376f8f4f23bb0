import { fieldType } from '../field-type';

export const formAssetItem = fieldType({ type: 'formAssetItem' });
