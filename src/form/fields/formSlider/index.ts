import { fieldType } from '../field-type';

export const formSlider = fieldType({ type: 'formSlider' });
