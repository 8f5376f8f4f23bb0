/** Whose jobs the diary shows. */
import { ANYONE, NOBODY } from '../../api/db/job/job-row';
import type { CompanyUser } from '../../api/network/catalogue/scheduler';
import { settingsSave } from '../../api/settings';
import { type Id, sameId } from '../../core/values';
import { myNS } from '../../namespace';
import { createUserAutocompleteFilter } from '../job-list/completed/choose-users';
import { refetchEvents } from './frame';
import type { UserFilter } from './protocol';
import { maySeeAll } from './rights';
import { calendarSettings } from './settings';
import { diary } from './state';

const filterOf = (ids: readonly Id[]): UserFilter => Object.fromEntries(ids.map((id) => [id, id]));

/** Takes the kept filter, or that of a new phone: the worker's own jobs and the queue. */
export function takeUserFilter(): void {
  const settings = calendarSettings();
  const kept = settings.userFilter;
  const { userID } = myNS.session;
  diary.userFilterSelected =
    kept && typeof kept === 'object' && !Array.isArray(kept)
      ? (kept as UserFilter)
      : filterOf([ANYONE, userID]);
  settings.userFilter = diary.userFilterSelected;
  // On a shared phone the filter may be another worker's.
  if (dropOthers() && !Object.values(diary.userFilterSelected).some((id) => Number(id) > 0)) {
    diary.userFilterSelected[userID] = userID;
  }
}

const isOpenToWorker = (id: Id): boolean =>
  maySeeAll() || [NOBODY, ANYONE, myNS.session.userID].some((own) => sameId(own, id));

/** Takes users out of the filter whose jobs the worker may not see. Tells whether there were any. */
function dropOthers(): boolean {
  const others = Object.keys(diary.userFilterSelected).filter((id) => !isOpenToWorker(id));
  for (const id of others) delete diary.userFilterSelected[id];
  return others.length > 0;
}

/** The filter as it goes to the server. */
export function allowedFilter(): UserFilter {
  dropOthers();
  return diary.userFilterSelected;
}

const captionOf = ({ name, userName }: CompanyUser): string =>
  userName ? `${name} (${userName})` : name;

/** Lets people tick users in a list that the button opens. */
export function letChooseUsers(button: HTMLElement): void {
  const choice = (id: Id, text: string) => ({
    id,
    text,
    isChosen: Object.hasOwn(diary.userFilterSelected, id),
  });
  const source = (text: string) => {
    dropOthers();
    const query = text.toLowerCase();
    const users = Object.values(diary.users).filter(
      ({ id, name, userName }) =>
        isOpenToWorker(id) &&
        [name, userName].some((part) =>
          String(part ?? '')
            .toLowerCase()
            .includes(query),
        ),
    );
    return [
      choice(NOBODY, 'Unassigned'),
      choice(ANYONE, 'Queued'),
      ...users.map((user) => choice(user.id, captionOf(user))),
    ];
  };
  createUserAutocompleteFilter(button, source, (chosen) => {
    diary.userFilterSelected = filterOf(chosen.map(({ id }) => id));
    calendarSettings().userFilter = diary.userFilterSelected;
    settingsSave();
    refetchEvents();
  });
}
