import { transactionError } from '../../api/db/error-report';
import { getList } from '../../api/db/form/catalogue';
import { jobType } from '../../api/db/job-type';
import { activePage } from '../../page-kit';
import { currentSession } from '../../records/session';
import { followChanges } from '../../shell/follow-changes';
import { type Editor, editor } from './editor';
import { listForms, sortForms } from './forms/attached-forms';
import { offerJobTypes } from './job-type';

type Lists = Pick<Editor, 'jobType' | 'formList' | 'safetyList' | 'webFormList'>;

/** The types of job and the forms that the device has for the worker. People hear when it can't tell. */
export async function readLists(listing: Editor['listing']): Promise<Lists | undefined> {
  const session = currentSession();
  try {
    const read = Promise.all([jobType.list.for(session), getList.for(session)]);
    const [types, forms] = await read;
    return { jobType: types, ...sortForms(forms, listing) };
  } catch (error) {
    transactionError(error);
    return;
  }
}

/** On a new phone people may write a job before all of that is there. */
export function followLists(form: HTMLFormElement): void {
  const page = activePage();
  if (!page) return;
  followChanges(['forms', 'jobTypes'], page.signal, async () => {
    // The editor may have stood over the page.
    const lists = form.isConnected && (await readLists(editor.listing));
    if (!lists || !form.isConnected) return;
    Object.assign(editor, lists);
    offerJobTypes();
    listForms(form);
  });
}
