import type { Editor } from 'tldraw';

const arriving = new WeakMap<Editor, Set<Promise<unknown>>>();

/** A picture that people put on the sheet is seen at once, but the drawing holds it only after a moment. */
export function followArrivingPictures(editor: Editor): void {
  const pictures = new Set<Promise<unknown>>();
  arriving.set(editor, pictures);
  const bring = editor.getAssetForExternalContent.bind(editor);
  editor.getAssetForExternalContent = (content) => {
    const picture = bring(content).finally(() => pictures.delete(picture));
    pictures.add(picture);
    return picture;
  };
}

/** Settles when the drawing holds all its pictures, and whoever listens to its changes has heard of them. */
export async function picturesArrived(editor: Editor): Promise<void> {
  await Promise.allSettled(arriving.get(editor) ?? []);
  // Listeners hear of changes with the next frame, or as soon as another one joins them.
  editor.store.listen(() => {})();
}
