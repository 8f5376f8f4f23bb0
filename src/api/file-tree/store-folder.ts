/**
 * What a file in a form's store folder is. Saving, syncing, zipping and submitting each take a
 * selection of these kinds.
 */
export type StoreFileKind =
  /** The saved answers. */
  | 'answers'
  /** Answers newer than the saved ones, from a form that wasn't left in order. */
  | 'autosave'
  /** Saved answers that newer ones have replaced. */
  | 'backup'
  /** The document behind a drawing; its pages are media. */
  | 'sketch'
  /** A photo, sound, drawn page or anything else that the worker added. */
  | 'medium'
  /** Says that the server has the file of the same name. */
  | 'marker'
  /** The names of the folder's media. */
  | 'list'
  | 'other';

const kinds: [RegExp, StoreFileKind][] = [
  [/\.synced$/, 'marker'],
  [/^data\.json$/, 'answers'],
  [/^dump2?\.json$/, 'autosave'],
  [/^data\.\d+\.json$/, 'backup'],
  [/\.canvas.*\.json$/, 'sketch'],
  [/^\.image-list$/, 'list'],
  [/^\.|\.json$|\.zip$/, 'other'],
];

export const storeFileKind = (name: string): StoreFileKind =>
  kinds.find(([pattern]) => pattern.test(name))?.[1] ?? 'medium';

export const markerOf = (name: string): string => `${name}.synced`;

/** The files that the server doesn't have yet, by their markers; the answers always count. */
export function withoutSynced(names: readonly string[]): string[] {
  const all = new Set(names);
  return names.filter(
    (name) =>
      storeFileKind(name) !== 'marker' &&
      (storeFileKind(name) === 'answers' || !all.has(markerOf(name))),
  );
}
