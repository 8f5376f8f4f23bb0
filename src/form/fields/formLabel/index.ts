/*
 * Registers the label's type name with `fieldType` and adds no settings.
 */
import { fieldType } from '../field-type';

export const formLabel = fieldType({ type: 'formLabel' });
