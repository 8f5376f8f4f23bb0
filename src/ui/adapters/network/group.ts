import { accepted, sendCommand } from '../../network/answers';
import { nothing } from '../nothing';
import type { GroupAdapter, GroupRow, ListReply } from '../types';

/** The company's groups of users. They are looked after elsewhere. */
export default {
  create: nothing,
  update: nothing,

  /** All of them, in the order of their ids. */
  async list() {
    const command = {
      post: 'grouplist',
      type: 'dbtable',
      _ajax: 'true',
      global: 'true',
      'extra[order]': JSON.stringify([{ field: 'id', sort: 'asc' }]),
      'data[nolimit]': true,
    };
    return accepted(await sendCommand<ListReply<GroupRow>>('/', command)).data;
  },
} satisfies GroupAdapter;
