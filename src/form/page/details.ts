/*
 * Turns an answer into lines of encoded markup. The field type decides which lines there are, and
 * a missing value or a type without `details` gives an empty string.
 */
import { encoded } from '../../shell/template-helpers';
import { fieldTypeOf } from '../fields/field-type';
import { openForm } from '../open-form';
import type { FormElement, RepeatIndex } from '../types';

interface Position {
  lat?: unknown;
  lng?: unknown;
}

/** Template helper: when and where a code was scanned, or a place was found. */
export function getLocationValue(
  { id, objecttype }: FormElement,
  repeatIndex: RepeatIndex,
): string {
  const value = openForm.storeData?.[id]?.[repeatIndex]?.value;
  const lines = value ? fieldTypeOf(objecttype)?.details?.(value) : undefined;
  return (lines ?? []).map((line) => `<div>${encoded(line)}</div>`).join(' ');
}

/**
 * A latitude of -33.9 and a longitude of 151.2 give two lines; an empty latitude gives none.
 */
export const positionLines = ({ lat, lng }: Position): string[] =>
  lat ? [`Lat: ${lat}`, `Lng: ${lng}`] : [];
