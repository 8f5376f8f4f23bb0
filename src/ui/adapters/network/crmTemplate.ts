import { create, list } from '../../network/crmTemplate';
import { nothing } from '../nothing';
import type { CrmTemplateAdapter } from '../types';

/** The server takes new templates only: it has no command that changes, deletes or reads one. */
export default {
  list,
  create,
  update: nothing,
  delete: nothing,
  read: nothing,
} satisfies CrmTemplateAdapter;
