import type { Dayjs } from 'dayjs';
import type { Fields } from '../../host-page';
import type { ChangeReply, Id, ListReply, Resettable, SearchQuery } from './common';
import type { DateValue } from './company';

/** A task, as a list has it and as `read` completes it. Its other members pass through. */
export interface AdapterTaskDef {
  id?: Id;
  title?: string;
  description?: string;
  /** The user who is to do it. */
  assignedto?: Id;
  /** One of the standard types; "Other" for one of the company's own, which `taskTypeNew` names. */
  taskType?: string;
  taskTypeNew?: string;
  taskTypeSaved?: string;
  /** Done. In a list, "1" or "0". */
  status?: boolean | string;
  dateCreated?: DateValue | string;
  dueDate?: DateValue | string;
  relatedTo?: unknown;
  resourceids?: unknown;
  taskResources?: Fields[];
  workflow?: unknown;
  workflowID?: Id;
  workflowName?: string;
  attachment?: unknown;
  closeTask?: unknown;
  allTaskTypes?: unknown[];
}

export interface TasksAdapter {
  list(clientId?: Id): Promise<AdapterTaskDef[] | undefined>;
  listWorkflowTemplates(): Promise<ListReply>;
  /** The documents with these ids: a list, or the JSON text of one. */
  listTaskResources(
    resourceIds?: readonly Id[] | string,
    isArray?: boolean,
  ): Promise<Fields[] | undefined>;
  read(id: Id, clientId?: Id): Promise<AdapterTaskDef>;
  create(task: AdapterTaskDef): Promise<AdapterTaskDef>;
  update(task: AdapterTaskDef): Promise<AdapterTaskDef>;
  complete(id: Id): Promise<ChangeReply>;
  uncomplete(ids: Id | readonly Id[]): Promise<ChangeReply>;
  del(id: Id): Promise<ChangeReply>;
  changeStatus(id: Id, status: unknown): Promise<undefined>;
  /** False when the server is out of reach. */
  getOverdueCount(): Promise<(ChangeReply & { count?: Id }) | false>;
}

/** When a reminder is sent, and how often. */
export interface ReminderSchedule {
  id?: Id;
  dueDate?: DateValue;
  dueTime?: DateValue;
  recurring?: unknown;
  recurringAmount?: unknown;
  recurringUnit?: unknown;
  /** What ends the repetition: "1" a date, "2" a count. */
  recurringType?: unknown;
  recurringNumberAmount?: unknown;
  recurringNumberDate?: DateValue;
}

/** A reminder as its form has it before it is saved. */
export interface ReminderValues {
  id?: Id;
  mode?: 'email' | 'sms' | 'task' | 'letter';
  subject?: string;
  message?: string;
  reminder?: ReminderSchedule;
  /** An e-mail address or a mobile number. */
  to?: string;
  /** What it is attached to, one of `types` in `helpers/reminder-helpers`, and the ids of that. */
  type?: Id;
  id1?: Id;
  id2?: Id;
  id3?: Id;
  id4?: Id;
  /** Of a task. */
  title?: string;
  description?: string;
  taskType?: string;
  assignedto?: Id;
  /** Of a letter. */
  showLetterHead?: boolean;
  content?: string;
  filename?: string;
  mailto?: unknown;
  /** Keeps the text as a template. */
  saveTemplate?: unknown;
  templateName?: string;
  clientID?: Id;
  contactID?: Id;
}

/** A stored reminder, ready for its form. It keeps all that the server has of it. */
export interface StoredReminder {
  toEmail: string;
  toMobile: string;
  letterSubject: string;
  letterMessage: string;
  letterContent: string;
  letterFilename: string;
  letterShowLetterHead: boolean;
  letterEmailTo: unknown;
  taskAssignedTo: Id;
  taskTitle: string;
  taskType: string;
  taskDescription: string;
  message: string;
  subject: string;
  type?: Id;
  clientID?: Id;
  contactID?: Id;
  title: string;
  description?: string;
  /** Dates are "" when there is none. */
  dueDate: Dayjs | '';
  dueTime: Dayjs | '';
  recurring: boolean;
  recurringAmount?: unknown;
  recurringUnit?: unknown;
  recurringType?: unknown;
  recurringNumberAmount: unknown;
  recurringNumberDate: Dayjs;
}

export interface ReminderAdapter {
  /** Both give false when the server is out of reach. */
  create(values: ReminderValues): Promise<ChangeReply | false>;
  read(id: Id): Promise<StoredReminder | false>;
}

/** Which documents a list shows. */
export interface ResourceQuery {
  /** The grid's own models. */
  filters?: Fields & { quickFilterValues?: unknown[] };
  order?: unknown;
  /** Counted from 0. */
  page?: number;
  pageSize?: number;
  userID?: Id;
  clientID?: Id;
  showArchived?: boolean;
  resourceType?: Id;
  /** Those of any client. */
  crm?: unknown;
  expiryStatus?: string;
}

/** A document of the company. */
export interface AdapterResource {
  id?: Id;
  name?: string;
  description?: string;
  version?: string;
  userID?: Id;
  resourceType?: Id;
  notificationGroup?: unknown[];
  expiry?: unknown;
  date?: unknown;
  crmid?: Id;
  category?: Id;
  subcategory?: Id;
  required?: boolean;
  userGroup?: unknown[];
}

export interface ResourceAdapter extends Resettable<AdapterResource> {
  list(query: ResourceQuery): Promise<{ rows: AdapterResource[]; rowCount: number } | undefined>;
  /** Photos that were taken of clients. */
  listPhotos?(request: {
    currentPage?: number;
    pageSize?: number;
    query?: Fields;
  }): Promise<Fields[]>;
  create(resource: AdapterResource): Promise<ChangeReply | undefined>;
  update(resource: AdapterResource): Promise<ChangeReply | undefined>;
  /** Archives them. */
  delete(resourceIds?: readonly Id[]): Promise<ChangeReply | undefined>;
  /** Nothing: a list has all there is. */
  read(id: Id): Promise<undefined>;
}

export interface JobAdapter {
  /** `extra` holds further fields of the request. */
  list(query?: SearchQuery, extra?: Fields): Promise<Fields[] | undefined>;
}

export interface SubmittedFormAdapter {
  list(query?: SearchQuery): Promise<Fields[] | undefined>;
}
