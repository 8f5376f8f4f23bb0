import type { ListedForm } from '../../../api/db/form/catalogue';
import type { SavedForm } from '../../../api/db/form/saved';
import type { WebForm } from '../../../api/network/catalogue/jobs';
import { type Id, isSetId } from '../../../core/values';
import type { FormMaps } from '../visit';

/** A form in one of the lists of a job. */
export interface FormEntry extends Partial<ListedForm> {
  /** Only of a form that the client fills in on the web. */
  formID?: Id;
  /** The row of the form that has been begun for the job; 0 when there is none. */
  saveID: Id;
  status: number;
  statusText: string;
  statusClass: string;
  /** Begins the ids of the list's elements. Those of the job screen have none, a popup over it has one. */
  prefix: string;
  lastEmailed?: boolean;
  lastEmailedDate?: string;
}

/** A form that somebody has begun for the job; one that only the server holds has the status 3. */
export type BegunForm = Pick<SavedForm, 'id' | 'formID' | 'status'>;

/** By form id, which is also their order. */
type Entries = Record<string, FormEntry>;

export interface JobForms {
  web: Entries;
  safety: Entries;
  others: Entries;
}

type Status = Pick<FormEntry, 'status' | 'statusText' | 'statusClass'>;

const notStarted: Status = {
  status: 0,
  statusText: 'Not Started',
  statusClass: 'status-notstarted',
};
/** By the status of the saved form. */
const statuses: readonly Status[] = [
  { status: 1, statusText: 'In-Progress', statusClass: 'status-progress' },
  { status: 2, statusText: 'Completed', statusClass: 'status-complete' },
  { status: 3, statusText: 'Submitted', statusClass: 'status-submitted' },
];

const statusOf = ({ status }: BegunForm): Status =>
  statuses[Math.min(Number(status), statuses.length - 1)] ?? notStarted;

/**
 * Sorts the forms of a job into its lists, each form into one. Those that the worker may not fill in
 * have no entry. Of several that were begun the last counts.
 */
export function listForms(
  { forms = {}, safetyForms: safety = {}, webForms: web = {} }: FormMaps,
  saved: Iterable<BegunForm>,
  catalogue: Readonly<Record<string, ListedForm>>,
  prefix = '',
): JobForms {
  const enter = (ids: Id[], fields: (formID: Id) => object = () => ({})): Entries =>
    Object.fromEntries(
      ids
        .filter((formID) => catalogue[`_${formID}`])
        .map((formID) => [
          formID,
          { ...catalogue[`_${formID}`], saveID: 0, prefix, ...notStarted, ...fields(formID) },
        ]),
    );
  const webForms = Object.values(web);
  const safetyForms = Object.values(safety);
  const apart = new Set([...webForms, ...safetyForms].map(String));
  const lists = {
    web: enter(webForms, (formID) => ({ formID, statusClass: '' })),
    safety: enter(safetyForms),
    others: enter(Object.values(forms).filter((formID) => !apart.has(String(formID)))),
  };
  for (const form of saved) {
    for (const list of [lists.safety, lists.others]) {
      const entry = list[form.formID];
      if (entry) Object.assign(entry, { saveID: form.id, ...statusOf(form) });
    }
  }
  return lists;
}

/** Takes what the server knows of the forms that the client fills in. */
export function updateWebForms(list: Entries, known: readonly WebForm[], prefix = ''): void {
  for (const form of known) {
    const { formID, title, lastEmailUnixTimestamp, lastEmailDateFormat } = form;
    list[formID] ??= { formID, title, saveID: 0, prefix, ...notStarted, statusClass: '' };
    Object.assign(list[formID], {
      statusText: webStatus(form),
      lastEmailed: isSetId(lastEmailUnixTimestamp),
      lastEmailedDate: lastEmailDateFormat,
    });
  }
}

function webStatus({ isWeb, finished, id }: WebForm): string {
  if (String(isWeb) === '0' && String(finished) !== '0') return 'Submitted';
  if (String(isWeb) === '1') return 'In-Progress';
  return isSetId(id) ? 'Pending your review.' : notStarted.statusText;
}
