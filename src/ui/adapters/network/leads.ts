import { findRow } from '../../network/lists';
import { nothing } from '../nothing';
import type { LeadsAdapter } from '../types';

/** A report: nothing is written here. */
export default {
  read: (id) => findRow('crm_report_leads', 'extra[leadID]', id),
  create: nothing,
  update: nothing,
} satisfies LeadsAdapter;
