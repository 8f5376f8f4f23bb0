/*
 * Sends the marlo-integration commands, which differ only in action and fields. list checks the
 * reply and gives its rows; the other methods hand the reply over unchecked.
 */
import type { Fields } from '../../host-page';
import { accepted, ask } from '../../network/answers';
import { createGlobalPayload } from '../../network/payloads';
import type { ChangeReply, MarloAdapter } from '../types';

const command = (action: string, fields: Fields): Promise<ChangeReply | false> =>
  ask('/', createGlobalPayload('company', 'marlo-integration', { action, ...fields }));

export default {
  read: (companyID, externID) => command('read', { companyID, externID }),
  remove: (companyID, externID) => command('remove', { companyID, externID }),
  async list(companyID) {
    // A false reply becomes {}, so that the result is an empty list.
    const reply: ChangeReply = (await command('list', { companyID })) || {};
    return (accepted(reply).data ?? []) as Fields[];
  },
  update: (companyID, externID, originalExternID) =>
    command('update', { companyID, externID, originalExternID }),
} satisfies MarloAdapter;
