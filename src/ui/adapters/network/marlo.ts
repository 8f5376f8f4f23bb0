import type { Fields } from '../../host-page';
import { accepted } from '../../network/accepted';
import { post } from '../../network/http-client';
import { createGlobalPayload } from '../../network/payloads';
import type { ChangeReply, MarloAdapter } from '../types';

/** False when the server is out of reach. */
const command = (action: string, fields: Fields): Promise<ChangeReply | false> =>
  post<ChangeReply>(
    '/',
    createGlobalPayload('company', 'marlo-integration', { action, ...fields }),
  ).catch(() => false);

export default {
  read: (companyID, externID) => command('read', { companyID, externID }),
  remove: (companyID, externID) => command('remove', { companyID, externID }),
  async list(companyID) {
    const reply = accepted(await command('list', { companyID }));
    return ((reply || undefined)?.data as Fields[] | undefined) ?? [];
  },
  update: (companyID, externID, originalExternID) =>
    command('update', { companyID, externID, originalExternID }),
} satisfies MarloAdapter;
