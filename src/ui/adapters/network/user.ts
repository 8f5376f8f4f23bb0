import dayjs from 'dayjs';
import type { Fields } from '../../host-page';
import { post } from '../../network/http-client';
import { createGlobalPayload, createPayload } from '../../network/payloads';
import type { AdapterUserDef, Id, UserAdapter } from '../types';

const PATH = '/users/edit/';

/** The accounts of the company's users, one at a time. */
export class NetworkUserAdapter implements UserAdapter {
  generateStorePayload(user: AdapterUserDef): Fields {
    return createPayload(undefined, 'editDetails', {
      _ajax: 'true',
      id: user.id || 0,
      userType: user.userType,
      agentName: user.name,
      agent_email: user.email,
      agent_phone: user.phone,
      agent_jobTitle: user.jobTitle,
      agent_homePhone: user.homePhone,
      agent_homeAddress: user.homeAddress,
      agent_startAddress: user.startAddress,
      agent_endAddress: user.endAddress,
      agent_emergencyName: user.emergencyName,
      agent_emergencyPhone: user.emergencyPhone,
      agent_dob: unixSeconds(user.dob),
      agent_startDate: unixSeconds(user.startDate),
      agent_endDate: unixSeconds(user.endDate),
      agent_userName: user.userName,
      agent_keypadKey: user.securityKey,
      notes: user.notes,
      base64PhotoSmall: user.base64PhotoSmall,
      base64Photo: user.base64Photo,
      resetPhoto: user.resetPhoto,
      userGroup: user.groups ?? [],
      ...(user.emailPassword === true && { email_password: 1 }),
      // Without one, the stored password stays.
      ...(user.newPassword && { newPassword: user.newPassword }),
    });
  }

  async create(user: AdapterUserDef): Promise<AdapterUserDef> {
    const reply = await post<Fields>(PATH, this.generateStorePayload(user));
    if (typeof reply.error === 'string' && reply.error) throw new Error(reply.error);
    return { ...user, id: reply.success as Id };
  }

  update(user: AdapterUserDef): Promise<Fields> {
    return post(PATH, this.generateStorePayload(user));
  }

  /** As the server keeps it; nothing for an unknown id. */
  async read(id: Id): Promise<AdapterUserDef | undefined> {
    const command = createPayload(undefined, 'read', { _ajax: 'true', id });
    return (await post<{ user?: AdapterUserDef }>(PATH, command)).user;
  }

  tabOrder(params: Fields): Promise<Fields | false> {
    return saveOrder('crmTabOrder', params);
  }

  menuOrder(params: Fields): Promise<Fields | false> {
    return saveOrder('mainMenuOrder', params);
  }
}

/** False when the server is out of reach. */
const saveOrder = (order: string, params: Fields): Promise<Fields | false> =>
  post<Fields>(
    '/',
    createGlobalPayload('user', order, { global: 'true', ...params, _ajax: 'true' }),
  ).catch(() => false);

/** The server takes nothing for the first second of 1970. */
function unixSeconds(date: AdapterUserDef['dob']): number | '' {
  const seconds = date ? Math.trunc(dayjs(date).valueOf() / 1000) : 0;
  return seconds || '';
}
