import type { AccountsAdapter, InvoiceAdapter, InvoicesAdapter } from './accounts';
import type { AppSettingsAdapter, AuthenticationAdapter, DeviceAdapter } from './app';
import type {
  ClientNoteAdapter,
  ClientPortalAccessAdapter,
  CrmTemplateAdapter,
  HistoryAdapter,
  LeadsAdapter,
  PipelineAdapter,
} from './client-records';
import type { ClientAdapter, ContactAdapter, LocationAdapter, ZoneAdapter } from './clients';
import type { GroupAdapter, MarloAdapter, UserAdapter } from './company';
import type {
  JobAdapter,
  ReminderAdapter,
  ResourceAdapter,
  SubmittedFormAdapter,
  TasksAdapter,
} from './work';

export type * from './accounts';
export type * from './app';
export type * from './client-records';
export type * from './clients';
export type * from './common';
export type * from './company';
export type * from './work';

/**
 * What the adapters of a record type offer, whatever the environment. Those of the app give nothing
 * for records that it keeps elsewhere.
 */
export interface Adapters {
  accounts: AccountsAdapter;
  appSettings: AppSettingsAdapter;
  authentication: AuthenticationAdapter;
  client: ClientAdapter;
  clientNote: ClientNoteAdapter;
  clientPortalAccess: ClientPortalAccessAdapter;
  contact: ContactAdapter;
  crmTemplate: CrmTemplateAdapter;
  device: DeviceAdapter;
  group: GroupAdapter;
  history: HistoryAdapter;
  invoice: InvoiceAdapter;
  invoices: InvoicesAdapter;
  job: JobAdapter;
  leads: LeadsAdapter;
  location: LocationAdapter;
  marlo: MarloAdapter;
  pipeline: PipelineAdapter;
  reminder: ReminderAdapter;
  resource: ResourceAdapter;
  submittedForm: SubmittedFormAdapter;
  tasks: TasksAdapter;
  user: UserAdapter;
  zone: ZoneAdapter;
}

export type AdapterOf<Type extends string> = Type extends keyof Adapters ? Adapters[Type] : object;
