import type { ChangeReply, Id } from '../adapters/types';
import type { Fields } from '../host-page';
import { sendCommand } from './answers';

/** Each id under itself, so that one named twice is sent once. */
export const idMap = (ids: readonly Id[]): Record<string, Id> =>
  Object.fromEntries(ids.map((id) => [id, id]));

/**
 * Does something to rows of a server's list. The ids are a map or a list, as that list has it. What
 * the server answers is the caller's to look at.
 */
export const rowAction = (
  script: string,
  action: string,
  ids: Record<string, Id> | readonly Id[],
  extra?: Fields,
): Promise<ChangeReply> =>
  sendCommand('/', {
    type: 'dbtable',
    global: 'true',
    post: script,
    extra,
    action,
    _ajax: 'true',
    ids,
  });

/** The same for what belongs to a client. */
export const clientRowAction = (
  script: string,
  action: string,
  ids: readonly Id[],
  clientId?: Id,
): Promise<ChangeReply> =>
  rowAction(script, action, idMap(ids), { value: '', other: { client_tbl_id: clientId } });
