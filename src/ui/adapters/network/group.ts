import { post } from '../../network/http-client';
import type { GroupAdapter, GroupRow } from '../types';

/** The company's groups of users. They are looked after elsewhere. */
export class NetworkGroupAdapter implements GroupAdapter {
  async create(): Promise<undefined> {}
  async update(): Promise<undefined> {}

  /** All of them, in the order of their ids. */
  async list(): Promise<GroupRow[] | undefined> {
    const reply = await post<{ data?: GroupRow[] }>('/', {
      post: 'grouplist',
      type: 'dbtable',
      _ajax: 'true',
      global: 'true',
      'extra[order]': JSON.stringify([{ field: 'id', sort: 'asc' }]),
      'data[nolimit]': true,
    });
    return reply.data;
  }
}
