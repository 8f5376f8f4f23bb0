import { accepted } from '../../network/answers';
import { post } from '../../network/http-client';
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
    return accepted(await post<ListReply<GroupRow>>('/', command)).data;
  },
} satisfies GroupAdapter;
