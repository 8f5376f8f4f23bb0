import { type Id, isSetId, recordIn, sameId } from '../../core/values';
import { dataFiles } from '../file-tree/data-files';
import { paths } from '../file-tree/paths';

interface JobForms {
  /** Form ids as a list or as the values of a record, mostly as JSON text. */
  forms?: unknown;
  safetyForms?: unknown;
}

/**
 * The ids of the forms that the worker has to do, each once, and of those in further lists. Web forms are
 * the client's to fill in: a job can be done without them.
 */
export function formsOf({ forms, safetyForms }: JobForms, ...more: unknown[]): Id[] {
  const ids = [forms, safetyForms, ...more].flatMap((list): unknown[] =>
    Object.values(recordIn(list)),
  );
  return [...new Map(ids.filter(isSetId).map((id) => [String(id), id])).values()];
}

/**
 * By job, the forms whose answers have come since the server last sent it. It has another row from
 * then on, and the answers from before may be out of date.
 */
const arrived = new Map<string, { row: Id; forms: Set<string> }>();

interface StoredJob extends JobForms {
  id: Id;
  jobID: Id;
}

export function noteArrival({ id, jobID }: StoredJob, formID: Id): void {
  const known = arrived.get(String(jobID));
  const forms = known && sameId(known.row, id) ? known.forms : new Set<string>();
  arrived.set(String(jobID), { row: id, forms: forms.add(String(formID)) });
}

/** The forms of a job whose answers are still to be fetched. After a restart these are all of them. */
export async function lackingForms(job: StoredJob): Promise<Id[]> {
  const known = arrived.get(String(job.jobID));
  const forms = formsOf(job);
  if (!known || !sameId(known.row, job.id)) return forms;
  const isHere = await Promise.all(
    forms.map(
      async (formID) =>
        known.forms.has(String(formID)) &&
        (await dataFiles.kind(paths.load.job(job.jobID, formID))) !== undefined,
    ),
  );
  return forms.filter((_formID, place) => !isHere[place]);
}
