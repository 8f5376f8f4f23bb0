import { create, list } from '../../network/crmTemplate';
import type { CrmTemplateAdapter } from '../types';

/** The server takes new templates only: it has no command that changes, deletes or reads one. */
export default {
  list,
  create,
  update: async () => undefined,
  delete: async () => undefined,
  read: async () => undefined,
} satisfies CrmTemplateAdapter;
