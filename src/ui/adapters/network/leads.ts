import { findRow } from '../../network/lists';
import type { LeadsAdapter } from '../types';

/** A report: nothing is written here. */
export default {
  read: (id) => findRow('crm_report_leads', 'extra[leadID]', id),
  create: async () => undefined,
  update: async () => undefined,
} satisfies LeadsAdapter;
