/*
 * Keeps a screen's tasks and tells the user what has become of them. `list`, `create`, `update`,
 * `completeWorkflow` and `del` bring the list up to date from the adapter's answer. Changes of
 * status only show a message, so the rows keep their old status until the tasks are listed again.
 * The remaining calls just hand an answer back.
 */
import { useNotifications } from '../../hooks/useNotifications';
import type { AdapterTaskDef, ChangeReply, Id, TasksAdapter } from '../types';
import useRecords from './useRecords';

interface Tasks
  extends Pick<
    TasksAdapter,
    'list' | 'read' | 'create' | 'update' | 'listWorkflowTemplates' | 'listTaskResources'
  > {
  /** Saves the steps of a task's workflow, and says nothing. */
  completeWorkflow(task: AdapterTaskDef): Promise<AdapterTaskDef>;
  /** None of these three changes the list: list the tasks again. */
  changeStatus(id: Id, status: unknown): Promise<void>;
  complete(id: Id): Promise<ChangeReply>;
  uncomplete(ids: Id | readonly Id[]): Promise<ChangeReply>;
  del(id: Id): Promise<void>;
  getOverdueCount(): Promise<Id>;
  data: AdapterTaskDef[];
  ready: boolean;
}

/**
 * The messages may grow or shrink in number, but one has to remain, as `praise` picks by the
 * length.
 */
export const completedTaskMessages = [
  'You did it!',
  'Well done, you completed your task.',
  'Task done.',
  'Successfully completed a task.',
  "Awesome, that's done.",
  'Done. Nice one!',
  'Done and dusted.',
] as const;

/** What people have to do for clients. */
export default function useTasks(): Tasks {
  const tasks = useRecords<'tasks', AdapterTaskDef>('tasks');
  const { withAdapter, run } = tasks;
  const { onSaveHandler } = useNotifications();

  // `Math.random()` stays below 1, so the place is never past the end: with seven messages, 0.5
  // gives 3.5 and then place 3.
  const praise = (): void => {
    const place = Math.floor(Math.random() * completedTaskMessages.length);
    onSaveHandler(completedTaskMessages[place] as string);
  };

  return {
    list: (clientID) => run((adapter) => adapter.list(clientID), tasks.listed),
    read: (id, clientID) => withAdapter((adapter) => adapter.read(id, clientID)),
    create: (task) => run((adapter) => adapter.create(task), tasks.created),
    update: (task) => run((adapter) => adapter.update(task), tasks.updated),
    // `replaced` swaps the row as `updated` does, but without the message about saving.
    completeWorkflow: (task) => run((adapter) => adapter.update(task), tasks.replaced),
    changeStatus: (id, status) =>
      run(
        (adapter) => adapter.changeStatus(id, status),
        (answer) => {
          // An empty status, such as null or 0, gets no praise.
          if (status) praise();
          return answer;
        },
      ),
    // `deleted` takes a list, so the single id is wrapped.
    del: (id) => run((adapter) => adapter.del(id), tasks.deleted([id])),
    complete: (id) =>
      run(
        (adapter) => adapter.complete(id),
        (reply) => {
          praise();
          return reply;
        },
      ),
    uncomplete: (ids) =>
      run(
        (adapter) => adapter.uncomplete(ids),
        (reply) => {
          // Wrapping and flattening makes one id and a list alike: 5 counts as 1, and [5, 6] as 2,
          // which gives "2 Tasks successfully reopened".
          const count = [ids].flat().length;
          onSaveHandler(`${count === 1 ? 'Task' : `${count} Tasks`} successfully reopened`);
          return reply;
        },
      ),
    getOverdueCount: () =>
      withAdapter(async (adapter) => {
        const reply = await adapter.getOverdueCount();
        // A missing answer or count becomes 0, so callers needn't check for it.
        return reply ? reply.count || 0 : 0;
      }),
    listWorkflowTemplates: () => withAdapter((adapter) => adapter.listWorkflowTemplates()),
    listTaskResources: (ids, isArray) =>
      withAdapter((adapter) => adapter.listTaskResources(ids, isArray)),
    data: tasks.records,
    ready: tasks.ready,
  };
}
