import { fetchList, pageOf } from '../../network/lists';
import type { HistoryAdapter } from '../types';

export default {
  list: (filter, page, pageSize) =>
    fetchList('crm_client_history_datagrid', filter, pageOf(page, pageSize)),
} satisfies HistoryAdapter;
