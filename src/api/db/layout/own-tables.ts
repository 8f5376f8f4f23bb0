import type { SpareTables } from '../../../platform/database/spare-rows';

const ALL = 'TRUE';
/** What the server hasn't got yet. */
const UNSENT = '"synced" = 0';

/** The worker's own work, which is nowhere else. Clearing the device leaves it. */
export const ownWork: SpareTables = {
  user_form: ALL,
  job: ALL,
  job_time: UNSENT,
  job_history: UNSENT,
  offline_sync: ALL,
};

/** With these besides, the worker can sign in and go on off line when the database had to begin anew. */
export const spareTables: SpareTables = {
  ...ownWork,
  config: ALL,
  user: ALL,
  form: ALL,
  form_access: ALL,
};
