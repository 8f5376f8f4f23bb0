import { addedSince, newestID } from '../../api/db/crm/added';
import type { Source } from '../../api/db/crm/sources';
import { bringTables } from '../../api/sync/bring-tables';
import { type Id, isSetId, sameId } from '../../core/values';
import { fillForm } from '../../page-kit';
import type { Found } from '../../shell/send-once';

const kinds: Record<Source, string> = { client: 'client', contact: 'contact', location: 'place' };

interface Sent {
  /** Set for one that the server has already. */
  id: unknown;
  name: string;
  /** Whose contact or place it is. */
  clientID?: Id;
}

/**
 * How to find what a form is about to add, should the answer get lost: among what has come onto the
 * device since. To be called before it is sent.
 */
export async function findAdded(
  form: HTMLElement,
  source: Source,
  { id, name, clientID }: Sent,
): Promise<() => Promise<Found | undefined>> {
  const before = await newestID(source).catch(() => 0);
  return async () => {
    if (isSetId(id)) return undefined;
    await bringTables();
    const made = (await addedSince(source, before)).find(
      (added) => added.name === name && (!clientID || sameId(added.clientID, clientID)),
    );
    return (
      made && {
        name: `a ${kinds[source]} "${name}" with the ID #${made.id}`,
        take: () => fillForm(form, { id: made.id }),
      }
    );
  };
}
