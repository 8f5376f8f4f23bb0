/*
 * Fills a popup form from the shared `filter` object and writes the answers back when people
 * search. The company's users are loaded first and kept in `filter.userCache`, so that reopening
 * needs no request while they are there. Chosen users go straight into `filter.searchAssignedTo`,
 * while a picked client only fills the form. The caller's `search` runs last, once the filter is
 * settled and the popup closed.
 */
import { crm } from '../../../api/crm';
import type { ListedContact } from '../../../api/db/crm/client-lists';
import { withReport } from '../../../api/db/error-report';
import { diaryAlert } from '../../../api/network/catalogue/notices';
import { type CompanyUser, schedulerCommands } from '../../../api/network/catalogue/scheduler';
import { isOn, sameId } from '../../../core/values';
import { quillavenState } from '../../../namespace';
import { activePage, fillForm, find, on, openPopup, readForm, toShow } from '../../../page-kit';
import { usePhonePickers } from '../../../page-kit/date-fields';
import { hasClients } from '../../../shell/contacts/has-clients';
import { mayViewContacts } from '../../../shell/contacts/may-view-contacts';
import { createVirtualListPopup, VLISTRENDER } from '../../../shell/list-popup/virtual-list-popup';
import { createUserAutocompleteFilter } from './choose-users';
import { filter } from './filter';
import tJobCompletedFilter from './tJobCompletedFilter.hbs';

/** Lets people say which of the completed jobs they look for. */
export async function showFilter(search: () => void): Promise<void> {
  // Loading the users takes time, so the page is remembered first and no popup opens if it has
  // been left by then.
  const from = activePage();
  if (!(await haveUsers()) || from?.signal.aborted) return;
  // Off line the cache can still be null. The list is then empty and no chooser is set up.
  const users = Object.values(filter.userCache ?? {});
  const { element, close } = openPopup(tJobCompletedFilter({ hasUsers: users.length > 0 }));
  const form = find<HTMLFormElement>(element, 'form');
  usePhonePickers(form);
  fillForm(form, filter.filterData);
  on(form, 'click', '[name=clientName]', () => pickCustomer(form));
  if (users.length > 0) letChooseUsers(form, users);
  showUsers(form, users);

  on(element, 'click', '.filter-clear', () => {
    // This drops the cached users too, so the next opening on line asks for them again.
    filter.clearFilters();
    close();
    search();
  });
  on(element, 'click', '.filter-search', () => {
    // The chosen users are not taken from here: `letChooseUsers` has stored them at the time of
    // the choice.
    filter.filterData = readForm(form);
    close();
    search();
  });
}

/** Off line the filter does without the users. When they are refused, people are told why it stays shut. */
async function haveUsers(): Promise<boolean> {
  if (filter.userCache || isOn(quillavenState.offlineMode)) return true;
  try {
    filter.userCache = (await schedulerCommands.getCompanyInfo.promise()).data;
    return true;
  } catch (failure) {
    diaryAlert(failure);
    return false;
  }
}

const nameOf = ({ name, userName }: CompanyUser): string => `${name} (${userName})`;

const isWanted = ({ id }: CompanyUser): boolean =>
  filter.searchAssignedTo.some((wanted) => sameId(wanted, id));

function showUsers(form: HTMLElement, users: readonly CompanyUser[]): void {
  find(form, '.filter-users').textContent = users.filter(isWanted).map(nameOf).join(', ') || 'Any';
}

function letChooseUsers(form: HTMLElement, users: readonly CompanyUser[]): void {
  // `text` has to be in lower case already. The line break keeps a match from running from the
  // name into the user name.
  const matching = (text: string): CompanyUser[] =>
    users.filter((user) => `${user.name}\n${user.userName}`.toLowerCase().includes(text));
  createUserAutocompleteFilter(
    find(form, '.filter-choose-users'),
    (text) =>
      matching(text.toLowerCase()).map((user) => ({
        id: user.id,
        text: nameOf(user),
        isChosen: isWanted(user),
      })),
    (chosen) => {
      filter.searchAssignedTo = chosen.map(({ id }) => id);
      showUsers(form, users);
    },
  );
}

async function pickCustomer(form: HTMLElement): Promise<void> {
  if (!mayViewContacts() || !(await toShow(hasClients()))) return;
  const contacts = await toShow(withReport(crm.loadClientContactList()));
  const popup = createVirtualListPopup(
    'Clients',
    contacts,
    '',
    VLISTRENDER.renderClientContactListNoSwipe,
  );
  on(popup.element, 'click', '.vlist-client-select', (_event, { dataset }) => {
    // Both ids have to match, as the client's id alone does not say which contact was tapped.
    const picked = contacts.find(
      ({ id, contactID }) => sameId(id, dataset.clientid) && sameId(contactID, dataset.contactid),
    );
    if (picked) fillForm(form, customerOf(picked));
    popup.close();
  });
}

/** A person without a company is a customer of their own name. */
function customerOf({ id, contactID, companyName, name }: ListedContact): Record<string, unknown> {
  // The set drops a repeated name: 'Acme' and 'Bo' give 'Acme - Bo', 'Ann' twice gives 'Ann', and
  // a missing company leaves just the person's name.
  const names = new Set([companyName, name].filter(Boolean));
  return { clientID: id, contactID, clientName: [...names].join(' - ') };
}
