/*
 * Declares the section header as a field type by name alone.
 */
import { fieldType } from '../field-type';

export const formSubheader = fieldType({ type: 'formSubheader' });
