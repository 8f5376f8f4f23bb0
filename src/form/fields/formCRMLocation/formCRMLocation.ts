/*
 * Defines the form field that answers with one place of a client, kept as an id beside the text to
 * show. Tapping the search control runs `listPlaces`, the chosen row goes through `takePlace` to
 * `setData`, and the answer written there is what `values`, `shown` and the report read back.
 */
import { attribute } from '../../../shell/template-helpers';
import { answerTo } from '../../answers/answer-at';
import { lacksEntries } from '../../answers/missing';
import type { AnswerRecord, FormElement } from '../../types';
import { type Asked, fieldType, silent } from '../field-type';
import { displayText, type PlaceValue, setData, setValue } from './answer';
import formObject_formCRMLocation from './formObject_formCRMLocation.hbs';
import formObjectElem_formCRMLocation from './formObjectElem_formCRMLocation.hbs';
import { getClientID, listPlaces, takePlace } from './pick';

/** The stored address is already what the setting chose when the place was picked. */
const known = ['default', 'site', 'siteaddress'];

/**
 * A function, so that each empty answer gets an object of its own. Id 0 stands for no place.
 */
const noLocation = (): Partial<AnswerRecord> => ({ value: { primaryAddress: '', id: 0 } });

export const formCRMLocation = fieldType({
  type: 'formCRMLocation',
  ...silent,
  row: formObject_formCRMLocation,
  cell: formObjectElem_formCRMLocation,
  empty: { prefilled: noLocation, touched: noLocation },
  values(asked: Asked<PlaceValue>): unknown[] {
    const place = answerTo(asked);
    if (!asked.full) return [place.id || 0];
    const { siteName, primaryAddress } = place;
    // `setData` stores text that is already composed. For site "Depot" and stored text "Depot - 1
    // Main St", composing again under 'siteaddress' would give "Depot - Depot - 1 Main St".
    const namesSite = siteName && primaryAddress?.startsWith(`${siteName} - `);
    return [namesSite ? primaryAddress : displayText(place, asked.element.content.displaySetting)];
  },
  isPlace: true,
  lookedFor: (value): unknown => (value as PlaceValue).primaryAddress,
  missing: lacksEntries('primaryAddress', 'Please do not leave address empty.'),
  shown({ content }: FormElement, answer?: AnswerRecord): string {
    content.displaySetting ??= 'default';
    const address = (answer?.value as { primaryAddress?: unknown } | undefined)?.primaryAddress;
    if (address == null) return '';
    // A setting outside the three known ones leaves the input empty, even though the answer keeps
    // its address.
    return attribute('value', known.includes(String(content.displaySetting)) ? address : '');
  },
  report: { text: ({ value }) => (value as PlaceValue | undefined)?.primaryAddress },
  actions: [
    {
      action: 'selectLocation',
      on: 'click',
      at: 'formCRMLocation-search',
      records: 'activeElementCRM',
      run: listPlaces,
    },
  ],
  members: { selectLocation: { callback: takePlace } },
  operations: { getClientID, setData, setValue },
});
