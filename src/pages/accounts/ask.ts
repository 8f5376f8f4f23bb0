import { errorAlert } from '../../api/network/catalogue/notices';
import { currentSession, type Session } from '../../records/session';

interface Askable<Args extends unknown[], Reply> {
  for(session: Session, ...args: Args): Promise<Reply>;
}

/** What the server answers to a command. Nothing once people have heard why it doesn't, or signed out. */
export async function ask<Args extends unknown[], Reply>(
  command: Askable<Args, Reply>,
  ...args: Args
): Promise<Reply | undefined> {
  const session = currentSession();
  const { signal } = session;
  try {
    const reply = await command.for(session, ...args);
    return signal.aborted ? undefined : reply;
  } catch (failure) {
    if (!signal.aborted) errorAlert(failure);
    return undefined;
  }
}
