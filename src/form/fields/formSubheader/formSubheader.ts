import type { Id } from '../../../core/values';
import { sum } from '../../answers/amount';
import { openForm } from '../../open-form';
import tFormSubheader from '../../page/tFormSubheader.hbs';
import tFormSubheaderRepeat from '../../page/tFormSubheaderRepeat.hbs';
import type { RepeatIndex, Section } from '../../types';
import { drawNothing, fieldType, silent } from '../field-type';
import { remove, repeat } from './instances';

const records = 'activeElement';

const instancesOf = ({ id }: Section): string[] => Object.keys(openForm.storeData?.[id] ?? {});

export const formSubheader = fieldType({
  type: 'formSubheader',
  ...silent,
  // Sections are drawn by their helpers.
  row: drawNothing,
  cell: drawNothing,
  /** Counting its values counts its instances. */
  values: () => [1],
  amount: sum,
  actions: [
    { action: 'repeat', on: 'click', at: 'formSubheader-repeat', records, run: repeat },
    { action: 'delete', on: 'click', at: 'formSubheader-repeat-del', records, run: remove },
  ],
  operations: {
    /** Rules may ask for it; further instances go one by one. */
    clearRepeats(_id: Id, _repeatIndex: RepeatIndex): void {},
  },
  helpers: {
    /** A section with its first instance; without any answer it isn't there. */
    formSubheader(section: Section): string {
      const [first] = instancesOf(section);
      if (first === undefined) return '';
      section.repeatedCount = first;
      return tFormSubheader(section);
    },
    getFormSubheaderRepeatable(section: Section): string {
      const { id, question } = section;
      return instancesOf(section)
        .filter((repeatedCount) => repeatedCount !== '0')
        .map((repeatedCount, index) =>
          tFormSubheaderRepeat({
            id,
            question,
            repeatedCount,
            itemNumber: index + 2,
          }),
        )
        .join('');
    },
  },
});
