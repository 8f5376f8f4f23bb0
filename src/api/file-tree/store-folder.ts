/**
 * The store folder of a form: its answers, the copies of them and what the worker has added. What
 * its files are called is told here alone, and so is which of them goes where.
 */
import type { Id } from '../../core/values';
import { KeyedLock } from '../../platform/files/keyed-lock';
import { dataFiles, exists, folderPath } from './data-files';
import { paths } from './paths';

/** The saved answers. */
export const ANSWERS = 'data.json';
/** Answers that aren't saved yet, in the order in which they are looked for. */
export const AUTOSAVES = ['dump2.json', 'dump.json'] as const;
/** The names of the folder's media. */
export const MEDIA_LIST = '.image-list';

/** The copy that is kept of answers when newer ones take their place. */
export const backupName = (): string => `data.${Date.now()}.json`;

/** Says that the server has the file of that name. */
export const markerOf = (name: string): string => `${name}.synced`;

type StoreFileKind =
  | 'answers'
  | 'autosave'
  | 'backup'
  /** The document behind a drawing; its pages are media. */
  | 'sketch'
  /** A photo, sound, drawn page or anything else that the worker has added. */
  | 'medium'
  | 'list'
  | 'marker'
  /** Says that the server has had answers. They may have changed since. */
  | 'answersMarker'
  | 'other';

const kinds: [RegExp, StoreFileKind][] = [
  [/^data\.json\.synced$/, 'answersMarker'],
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

/**
 * Who takes which files: those that a marker says the server has as well (`always`), or only those
 * that it lacks (`unsent`). The rows differ on purpose.
 */
const selections = {
  /** What the media list names. */
  listed: { always: ['medium'], unsent: [] },
  /** What goes up while a form is open. Answers and list go by themselves whenever they change. */
  background: { always: [], unsent: ['sketch', 'medium'] },
  /** What goes up when a form that the server holds is handed in again. */
  again: { always: ['answers'], unsent: ['sketch', 'medium'] },
  /** What is packed when a form is handed in. */
  packed: {
    always: ['answers', 'answersMarker'],
    unsent: ['autosave', 'backup', 'sketch', 'medium', 'list', 'other'],
  },
} satisfies Record<string, { always: StoreFileKind[]; unsent: StoreFileKind[] }>;

export type Selection = keyof typeof selections;

/** Those that the selection takes, in their order, of all files of a folder. */
export function selectFiles<StoreFile extends { name: string }>(
  selection: Selection,
  files: readonly StoreFile[],
): StoreFile[] {
  const { always, unsent }: Record<string, StoreFileKind[]> = selections[selection];
  const all = new Set(files.map(({ name }) => name));
  return files.filter(({ name }) => {
    const kind = storeFileKind(name);
    return always?.includes(kind) || (unsent?.includes(kind) && !all.has(markerOf(name)));
  });
}

/** The name of a form's store folder, which is its row's `timestamp`; older rows have it as "17.0". */
export const storeIDOf = ({ timestamp }: { timestamp: Id }): string =>
  String(timestamp).replace(/\.0$/, '');

/** Whether the server has the answers as they were last saved. */
export async function areAnswersSent(storeID: Id): Promise<boolean> {
  const folder = paths.dir.formID(storeID);
  const [answers, marker] = await Promise.all(
    [ANSWERS, markerOf(ANSWERS)].map((name) => exists(folder, name)),
  );
  return (
    answers !== undefined && marker !== undefined && marker.lastModified >= answers.lastModified
  );
}

const lock = new KeyedLock();

/**
 * Work on one store folder runs piece after piece, in the order asked for: a save, an autosave, the
 * packing, the end of it all. Never lock a folder again within such work.
 */
export const lockStoreFolder = <Result>(
  storeID: Id,
  work: () => Promise<Result>,
): Promise<Result> => lock.run([String(storeID)], work);

/** Takes the folder away with everything in it, once whatever is being written there is done. */
export const deleteStoreFolder = (storeID: Id): Promise<void> =>
  lockStoreFolder(storeID, () => dataFiles.removeFolder(folderPath(paths.dir.formID(storeID))));
