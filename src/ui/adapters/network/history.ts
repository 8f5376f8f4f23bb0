/*
 * Lists history one page at a time and hands over the whole reply, refusals included.
 */
import { fetchReply, pageOf } from '../../network/lists';
import type { HistoryAdapter } from '../types';

export default {
  list: (filter, page, pageSize) =>
    fetchReply('crm_client_history_datagrid', filter, pageOf(page, pageSize)),
} satisfies HistoryAdapter;
