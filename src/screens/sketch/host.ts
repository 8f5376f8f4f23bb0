/** What both hosts of the sketch editor share: saving, and the way out. */
import { useRef } from 'react';
import type { TLPage } from 'tldraw';
import type { Id } from '../../core/values';
import type { RepeatIndex } from '../../form/types';
import { preloader, showActivity } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import {
  drawnPages,
  type FormSketchInterface,
  type FormSketchProps,
  type SketchDocument,
} from '../../quillaven-2.5-canvas';

export interface FieldInstance {
  objectId: Id;
  repeatedIndex: RepeatIndex;
}

export interface HostProps {
  field: FieldInstance;
  close(): void;
}

/** Over the page and its popups, under its short notices. */
export const screenStyle = { zIndex: 10901 };

/** @param save makes the pictures and gives them to the form */
export function useHost(
  close: () => void,
  save: (sketch: FormSketchInterface) => Promise<void>,
): FormSketchProps {
  const saving = useRef<Promise<void>>(Promise.resolve());
  return {
    screenStyle,
    canSave: true,
    canExit: true,
    /** A save that is asked for while another one runs takes its turn, since more may have been drawn. */
    onSaveInvoked(sketch) {
      const done = showActivity();
      saving.current = saving.current
        .catch(() => {})
        .then(() => save(sketch))
        .finally(done);
      return saving.current;
    },
    /** Nothing can be drawn any more while it is being saved: it would go with the editor. */
    async onExitInvoked(hasUnsavedChanges) {
      const done = preloader.show('Saving...');
      const isSaved = await saving.current.then(
        () => true,
        () => false,
      );
      done();
      if (isSaved && !hasUnsavedChanges) return close();
      const question = 'There are unsaved changes, do you wish to exit?';
      if ((await dialogs.confirm(question, 'Unsaved changes', 'Exit,Cancel')) === 1) close();
    },
  };
}

/** Makes a picture of each page on which there is something, one after the other. */
export async function picturesOf<Picture>(
  sketch: FormSketchInterface,
  document: Required<SketchDocument>,
  take: (page: TLPage) => Promise<Picture>,
): Promise<Record<string, Picture>> {
  const pages = drawnPages(sketch.getPages(), document);
  if (pages.length === 0) throw new Error('Nothing has been drawn.');
  const pictures: Record<string, Picture> = {};
  try {
    for (const page of pages) pictures[page.id] = await take(page);
  } catch (error) {
    void dialogs.alert('Unable to save the drawing. Please try again.', 'Error');
    throw error;
  }
  return pictures;
}
