import { schedulerCommands } from '../../api/network/catalogue/scheduler';
import { currentSession, type Session } from '../../records/session';
import { diary } from './state';

/** For whom the users were read last. */
let reader: Session | undefined;

export async function readUsers(showPreloader = true): Promise<void> {
  const session = currentSession();
  const { data } = await schedulerCommands.getCompanyInfo.for(session, showPreloader);
  diary.users = data;
  reader = session;
}

export const hasUsers = (): boolean => reader !== undefined && !reader.signal.aborted;

/** For a job that is shown before the diary has been opened. Without their names users go by their ids. */
export async function knowUsers(): Promise<void> {
  if (!hasUsers()) await readUsers(false).catch(() => {});
}
