import { jobCommands } from '../../../api/network/catalogue/jobs';
import { on } from '../../../page-kit';
import { ServerList } from '../../../shell/server-list';
import { showInDiary } from '../../job/diary-popup';
import { filter } from './filter';
import { showFilter } from './filter-popup';
import { type CompletedJob, completedLines } from './rows';
import tJobCompletedList from './tJobCompletedList.hbs';

let list: ServerList<CompletedJob> | undefined;

/** The jobs that are done. The device doesn't keep them: the server lists them. */
export const complete = Object.assign(filter, {
  /**
   * Gives the jobs a place: a section as `ServerList` asks for one, and the search form beside it.
   * `getList` fills it. With an endless `pageSize` the first page is all.
   */
  showIn(section: HTMLElement, searchForm?: HTMLElement, pageSize?: number): void {
    list = new ServerList(section, {
      searchForm,
      pageSize,
      fetch: async (page, text) => {
        const { searchAssignedTo: assignedTo, filterData } = filter;
        const reply = await jobCommands.fetchCompletedJobs(page, text, { assignedTo, filterData });
        return reply.data as unknown as CompletedJob[];
      },
      renderRow: (job) => tJobCompletedList({ ...job, lines: completedLines(job) }),
    });
    on(section, 'click', '.job-completed', (_event, row) => complete.viewCompletedJob(row));
  },

  /** Lists the jobs that the filter and the search name, from the first page on. */
  getList(): void {
    list?.reload();
  },

  showFilter: (): Promise<void> => showFilter(complete.getList),

  /** Shows a job as the diary does, to be read only. */
  viewCompletedJob: ({ dataset }: HTMLElement): Promise<void> =>
    showInDiary(dataset.jobid ?? 0, {
      canOpen: false,
      canEdit: false,
      canComplete: false,
      canArchive: false,
    }),
});
