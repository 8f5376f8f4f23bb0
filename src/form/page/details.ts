import { date } from '../../core/dates';
import { encoded } from '../../shell/template-helpers';
import { openForm } from '../open-form';
import type { FormElement, RepeatIndex } from '../types';

interface Located {
  date?: number;
  lat?: unknown;
  lng?: unknown;
}

/** Template helper: when and where a code was scanned, or a place was found. */
export function getLocationValue(
  { id, objecttype }: FormElement,
  repeatIndex: RepeatIndex,
): string {
  const value = openForm.storeData?.[id]?.[repeatIndex]?.value as Located | undefined;
  const isCode = objecttype === 'formBarcode';
  if (!value || !(isCode || objecttype === 'formText')) return '';
  const lines: string[] = [];
  if (isCode && Number(value.date)) {
    lines.push(`Date: ${date('dS M Y H:i:s', value.date)}`);
  }
  if (value.lat) lines.push(`Lat: ${value.lat}`, `Lng: ${value.lng}`);
  return lines.map((line) => `<div>${encoded(line)}</div>`).join(' ');
}
