/*
 * Describes an answer that keeps its photos by slot under value.img: how it begins, how a list is
 * turned into such a record, and how the next slot is picked.
 */
import { mendValue } from '../../answers/mend';
import { lacksEntries } from '../../answers/missing';
import { countText } from '../../page/counts';
import type { AnswerRecord } from '../../types';
import { fieldType } from '../field-type';

interface PhotoValue {
  /** Photos by their slots. */
  img?: Record<string, unknown>;
  url?: string;
}

const noPhotos = (): Partial<AnswerRecord> => ({ value: { img: {} } });

export const formPhoto = fieldType({
  type: 'formPhoto',
  empty: {
    opened: noPhotos,
    prefilled: noPhotos,
    touched: () => ({ value: { img: {}, url: '' } }),
  },
  repair(answer): void {
    mendValue(answer, { img: {}, url: '' });
    const value = answer.value as PhotoValue;
    // The indexes become the slots: [a, b] turns into { 0: a, 1: b }.
    if (Array.isArray(value.img)) value.img = { ...value.img };
  },
  /** Tags of new photos come as one text. */
  index({ content }): void {
    const { defaultTags: tags } = content;
    if (!Array.isArray(tags)) content.defaultTags = tags ? String(tags).split(',') : [];
  },
  missing: lacksEntries('img', 'Please add photos.'),
  helpers: {
    getPhotoCount: countText('img', 'No Photos Attached', '1 Photo Attached', 'Photos Attached'),
  },
  operations: {
    /** The slot for the next photo. */
    findEmptyID(answer: AnswerRecord<PhotoValue>): number {
      // One past the highest slot, so gaps stay open: 1 and 5 give 6. The 0 makes an empty answer
      // start at 1, where Math.max alone would give -Infinity.
      return Math.max(0, ...Object.keys(answer.value?.img ?? {}).map(Number)) + 1;
    },
  },
});
