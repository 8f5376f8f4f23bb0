import { accepted } from '../../network/answers';
import { post } from '../../network/http-client';
import type { GroupAdapter, GroupRow, ListReply } from '../types';

/** The company's groups of users. They are looked after elsewhere. */
export default {
  create: async () => undefined,
  update: async () => undefined,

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
    return accepted(await post<ListReply<GroupRow>>('/', command)).data;
  },
} satisfies GroupAdapter;
