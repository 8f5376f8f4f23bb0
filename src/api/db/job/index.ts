import { addHistory } from './history';
import { loadByLeadID } from './lead-job';
import { list, load } from './listed-jobs';
import { time } from './time';
import { count, getNonDownloadedItems, ids } from './workers-jobs';
import { clearDownloaded, close, update, updateAssigned, updateEx } from './write-jobs';

/** The jobs that the company has dispatched, and what the worker's phone records about them. */
export const job = {
  ids,
  count,
  getNonDownloadedItems,
  list,
  load,
  loadByLeadID,
  update,
  updateEx,
  updateAssigned,
  clearDownloaded,
  close,
  time,
  addHistory,
};
