import { findRow } from '../../network/lists';
import { nothing } from '../nothing';
import type { InvoicesAdapter } from '../types';

/** A report: nothing is written here. */
export default {
  create: nothing,
  update: nothing,
  read: (id) => findRow('crm_report_invoices', 'extra[invoiceID]', id),
} satisfies InvoicesAdapter;
