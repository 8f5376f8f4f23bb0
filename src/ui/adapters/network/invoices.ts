import { findRow } from '../../network/lists';
import type { InvoicesAdapter } from '../types';

/** A report: nothing is written here. */
export default {
  create: async () => undefined,
  update: async () => undefined,
  read: (id) => findRow('crm_report_invoices', 'extra[invoiceID]', id),
} satisfies InvoicesAdapter;
