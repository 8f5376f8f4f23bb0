import { fieldType } from '../field-type';
import { cell, row, shown } from './markup';

export const formText = fieldType({ type: 'formText', row, cell, shown });
