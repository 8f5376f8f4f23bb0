/*
 * Reads and changes tasks on the server, and translates between its rows and the task that the UI
 * edits. A single task that is read passes through toTask, which parses its JSON columns and
 * dates, while list hands the rows over as they come. Create and update both go through store,
 * which turns the task back into form fields. Completing, reopening and deleting need no more than
 * ids.
 */
import dayjs from 'dayjs';
import { dateOf, unixSeconds } from '../../helpers/dates';
import { DbTableHelpers } from '../../helpers/dbtable-helpers';
import { taskTypes } from '../../helpers/task-types';
import type { Fields } from '../../host-page';
import { accepted, ask, sendCommand } from '../../network/answers';
import { fetchList, fetchReply, findRow } from '../../network/lists';
import { createGlobalPayload } from '../../network/payloads';
import { rowAction } from '../../network/row-action';
import type { AdapterTaskDef, ChangeReply, Id, TasksAdapter } from '../types';

const LIST = 'crm_report_tasklist';
const ACTION = 'crm_report_tasklist_action';

/** The documents of tasks. */
const TASK_CATEGORY = -6;

const tasks: TasksAdapter = {
  list: async (clientID) =>
    (await fetchList<AdapterTaskDef>(LIST, { 'addon[crmid]': clientID || undefined })).data,

  listWorkflowTemplates: () => fetchReply('crm_taskflow_template'),

  async listTaskResources(resourceIDs, isArray) {
    const ids = isArray ? resourceIDs : parsed(resourceIDs);
    // Unreadable JSON comes out of `parsed` as {}, so it ends here like an empty list does, before
    // any request.
    if (!Array.isArray(ids) || !ids.length) return undefined;
    const { data } = await fetchList('crm_task_resource_list', {
      'extra[category]': TASK_CATEGORY,
    });
    // The request names only the category, so the choice by id is made here. The comparison is
    // strict: 7 doesn't match '7'.
    return (data ?? []).filter(({ id }) => ids.includes(id));
  },

  async read(id) {
    const row = await findRow(LIST, 'addon[taskID]', id);
    if (!row) throw new Error('This task no longer exists.');
    const documents = tasks.listTaskResources(row.resourceids as string);
    // When the documents can't be fetched the task is still readable, with an empty taskResources.
    return toTask(row, (await documents.catch(() => undefined)) ?? []);
  },

  async create(task) {
    const { success } = await store(task);
    // The answer to a stored task carries its id in `success`.
    return { ...task, id: success as Id };
  },

  async update(task) {
    await store(task);
    return task;
  },

  complete: (id) => rowAction(ACTION, 'complete', [id]),
  // One id and a list of ids both end up as a flat list.
  uncomplete: (ids) => rowAction(ACTION, 'uncomplete', [ids].flat()),
  del: (id) => rowAction(ACTION, 'delete', [id]),

  async changeStatus(id, status) {
    const data = { id, status };
    await DbTableHelpers.fetchJson({ post: 'status', type: 'task', data, global: false });
    return undefined;
  },

  getOverdueCount: () => ask('/', createGlobalPayload('crm/task', 'overdueCount')),
};

export default tasks;

/**
 * A type that is a label in taskTypes stays in taskType. An unlisted one, say 'Inspect roof',
 * gives taskType 'Other' and moves to taskTypeNew; an empty type stays empty. A dueDate of '0'
 * becomes undefined.
 */
function toTask(row: Fields, taskResources: Fields[]): AdapterTaskDef {
  const type = String(row.taskType ?? '');
  const isStandard = taskTypes.some(({ label }) => label === type);
  return {
    ...row,
    allTaskTypes: [],
    attachment: [],
    dateCreated: dateOf(row.dateCreated),
    dueDate: Number(row.dueDate) ? dateOf(row.dueDate) : undefined,
    relatedTo: parsed(row.relatedTo),
    resourceids: parsed(row.resourceids),
    status: Boolean(Number.parseInt(String(row.status), 10)),
    taskResources,
    taskType: isStandard || !type ? type : 'Other',
    taskTypeNew: isStandard ? '' : type,
    workflow: parsed(row.workflow),
  };
}

/**
 * Text that isn't JSON gives {}, and so does a missing value, which turns into the text
 * 'undefined'. A null stays null, because 'null' is valid JSON.
 */
function parsed(json: unknown): unknown {
  try {
    return JSON.parse(String(json));
  } catch {
    return {};
  }
}

const store = async (task: AdapterTaskDef): Promise<ChangeReply> =>
  accepted(await sendCommand('/crm/task', generateStoreTaskPayload(task)));

/**
 * Reverses the split made in toTask: 'Other' goes out as '_other', with the type's own name in
 * taskTypeNew. Date objects become unix seconds; a dueDate that is already a number is sent
 * unchanged, and a missing one as empty text.
 */
const generateStoreTaskPayload = (task: AdapterTaskDef): Fields => ({
  type: 'task',
  post: 'edit',
  _ajax: 'true',
  id: task.id,
  closeTask: task.closeTask ?? '',
  taskType: task.taskType === 'Other' ? '_other' : task.taskType,
  taskTypeNew: task.taskTypeNew ?? '',
  taskTypeSaved: task.taskTypeSaved ?? '',
  title: task.title ?? '',
  workflowID: task.workflowID ?? '0',
  workflowName: task.workflowName ?? '',
  assignedTo: task.assignedto,
  workflow: task.workflow ?? [],
  dueDate:
    dayjs.isDayjs(task.dueDate) || task.dueDate instanceof Date
      ? unixSeconds(task.dueDate)
      : (task.dueDate ?? ''),
  description: task.description ?? '',
  relatedTo: task.relatedTo ?? [],
  attachment: task.attachment ?? '',
});
