/*
 * Registers the position field. Answers start with zeros for all three numbers, and `repair` lays
 * what is stored over the same zeros. New positions come from the two buttons, or from `prepare`
 * when the form asks for automatic capture, and `./position` does the work for all of them.
 */
import { settleFlag } from '../../answers/flags';
import { fieldType, silent } from '../field-type';
import formObject_formGPS from './formObject_formGPS.hbs';
import formObjectElem_formGPS from './formObjectElem_formGPS.hbs';
import {
  type Coordinates,
  fetchCoordinates,
  findPosition,
  setCoordinates,
  viewMap,
} from './position';

const nowhere = { latitude: 0, longitude: 0, altitude: 0 };
const records = 'activeElement';

function linesOf({ latitude, longitude, altitude }: Coordinates): string {
  const lines = Object.entries({ Lat: latitude, Lng: longitude, Alt: altitude });
  // Zero and null give no line: latitude -33.8, longitude 151.2 and altitude 0 print `Lat` and
  // `Lng` only.
  return lines.map(([name, value]) => (value ? `<div>${name}: ${value}</div>` : '')).join('');
}

export const formGPS = fieldType({
  type: 'formGPS',
  ...silent,
  row: formObject_formGPS,
  cell: formObjectElem_formGPS,
  empty: {
    // Each answer gets its own copy, so changing one can't change the zeros of another.
    opened: () => ({ value: { ...nowhere } }),
    prefilled: () => ({ value: { ...nowhere } }),
    touched: () => ({ value: { altitude: 0, longitude: 0, latitude: 0 } }),
  },
  repair(answer): void {
    // Stored numbers win over the zeros, and a missing value adds nothing: `{ latitude: 5 }`
    // becomes 5, 0, 0.
    answer.value = { ...nowhere, ...(answer.value as object) };
  },
  prepare(answer, { content }): void {
    if (settleFlag(content, 'autocapture')) void findPosition(answer);
  },
  report: { raw: ({ value }): string => linesOf(value as Coordinates) },
  actions: [
    {
      action: 'fetchCoordinates',
      on: 'click',
      at: 'formGPS-button-fetch-gps',
      records,
      run: fetchCoordinates,
    },
    {
      action: 'viewMap',
      on: 'click',
      at: 'formGPS-button-view-map',
      records,
      run: viewMap,
      reads: true,
    },
  ],
  operations: { setCoordinates },
});
