/*
 * Ties the photo field together: fieldType gets the shapes of an empty answer, its repair and
 * copying, and the taps and messages that start work in the neighbouring modules. Taps lead to
 * add.ts for new photos and to gallery.ts for those already there. A finished drawing comes back
 * as a window message and goes through keepDrawn into the same answer. They meet in value.img, a
 * record of photos by slot, which is why repair turns a list into one.
 */
import { isSetId } from '../../../core/values';
import { mendValue } from '../../answers/mend';
import { lacksEntries } from '../../answers/missing';
import { untilKept } from '../../media';
import { type AnswerRecord, type Listed, listed } from '../../types';
import { fieldType, silent } from '../field-type';
import { addPhoto, importPhotos, photograph } from './add';
import { keepDrawn, type SketchMessage } from './drawn';
import formObject_formPhoto from './formObject_formPhoto.hbs';
import formObjectElem_formPhoto from './formObjectElem_formPhoto.hbs';
import { annotateShown, deleteShown, viewing, viewPhotos } from './gallery';
import { photosIn, showPhotos } from './in-report';
import { findEmptyID, getPhotoCount, type PhotoValue, updateView } from './photos';

/**
 * Builds a new object at each call, so that no two answers share one img.
 */
const noPhotos = (): Partial<AnswerRecord> => ({ value: { img: {} } });
const records = 'activeElement';

export const formPhoto = fieldType({
  type: 'formPhoto',
  ...silent,
  row: formObject_formPhoto,
  cell: formObjectElem_formPhoto,
  empty: {
    opened: noPhotos,
    prefilled: noPhotos,
    touched: () => ({ value: { img: {}, url: '' } }),
  },
  repair(answer): void {
    mendValue(answer, { img: {}, url: '' });
    const value = answer.value as PhotoValue;
    // Spreading keeps the indexes as slots: [a, b] becomes { 0: a, 1: b }, and an empty list
    // becomes {}.
    if (Array.isArray(value.img)) value.img = { ...value.img };
  },
  /** Tags of new photos come as one text. */
  index({ content }): void {
    const { defaultTags: tags } = content as { defaultTags?: string | Listed<string> };
    // 'roof,wall' becomes ['roof', 'wall']. Empty text is caught first, since splitting it would
    // give one empty tag.
    if (typeof tags !== 'string') content.defaultTags = listed(tags);
    else content.defaultTags = tags ? tags.split(',') : [];
  },
  missing: lacksEntries('img', 'Please add photos.'),
  helpers: { getPhotoCount },
  /** Their files stay with the form that they were taken for. */
  copied(answer, { sourceID, withPhotos }): void {
    const photos = photosIn(answer.value);
    // photosIn gives the photo objects themselves, so this changes the answer. A photo that
    // already has a copyFrom keeps it: in a copy of a copy it still points to the form where the
    // file lies.
    for (const photo of photos) if (!isSetId(photo.copyFrom)) photo.copyFrom = sourceID;
    if (photos.length > 0 && !withPhotos) answer.value = { img: {} };
  },
  report: { show: showPhotos },
  actions: [
    {
      action: 'viewPhotoAnnotate',
      on: 'click',
      at: 'photo-browser-annotate',
      records,
      run: annotateShown,
    },
    { action: 'viewPhotoDel', on: 'click', at: 'photo-browser-del', records, run: deleteShown },
    {
      action: 'viewPhotos',
      on: 'click',
      at: 'formPhoto-viewPhotos',
      records,
      run: viewPhotos,
      reads: true,
    },
    { action: 'takePicture', on: 'click', at: 'formPhoto-camera', records, run: photograph },
    { action: 'import', on: 'click', at: 'formPhoto-import', records, run: importPhotos },
    {
      action: 'annotate',
      message({ type, event, data }: SketchMessage): void {
        // The request that annotate posts to this same window has the type 'formSketch', so it
        // isn't taken for a reply.
        if (type === 'form-sketch-annotate' && event === 'save') void untilKept(keepDrawn(data));
      },
    },
  ],
  members: { viewPhotos: viewing },
  operations: { addPhoto, findEmptyID, updateView },
});
