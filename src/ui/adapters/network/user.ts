/*
 * Creates, updates and reads one user account on the server and saves the order of tabs and menus.
 * Create and update send the same fields, built by generateStorePayload, to one path, where the id
 * tells a new user from a stored one. The two orders go through saveOrder and differ only in the
 * name of the command.
 */
import { unixSeconds } from '../../helpers/dates';
import type { Fields } from '../../host-page';
import { accepted, ask, sendCommand } from '../../network/answers';
import { createGlobalPayload, createPayload } from '../../network/payloads';
import type { AdapterUserDef, ChangeReply, Id, UserAdapter } from '../types';

const PATH = '/users/edit/';

/**
 * A user without an id is sent with id 0. Names change on the way, such as securityKey to
 * agent_keypadKey. `email_password` is present only when emailPassword is exactly true, and
 * missing groups are sent as an empty list.
 */
const generateStorePayload = (user: AdapterUserDef): Fields =>
  createPayload(undefined, 'editDetails', {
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

/**
 * The order of the spread decides who wins: params may replace `global` but not `_ajax`.
 */
const saveOrder = (order: string, params: Fields): Promise<Fields | false> =>
  ask('/', createGlobalPayload('user', order, { global: 'true', ...params, _ajax: 'true' }));

/** The accounts of the company's users, one at a time. */
export default {
  generateStorePayload,

  async create(user) {
    // For a new user `success` holds the id that the server gave, which replaces the 0 or missing
    // id of the one passed in.
    const { success } = accepted(await sendCommand<ChangeReply>(PATH, generateStorePayload(user)));
    return { ...user, id: success as Id };
  },

  // The reply is handed on as it came, without `accepted`, so a caller has to look for a refusal
  // itself.
  update: (user) => sendCommand(PATH, generateStorePayload(user)),

  /** As the server keeps it; nothing for an unknown id. */
  async read(id) {
    const command = createPayload(undefined, 'read', { _ajax: 'true', id });
    return accepted(await sendCommand<{ user?: AdapterUserDef }>(PATH, command)).user;
  },

  tabOrder: (params) => saveOrder('crmTabOrder', params),
  menuOrder: (params) => saveOrder('mainMenuOrder', params),
} satisfies UserAdapter & { generateStorePayload: typeof generateStorePayload };
