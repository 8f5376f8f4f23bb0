/*
 * Handles who a job is assigned to: it names the assignee of a saved job, and lets people search
 * for another in a popup. The form holds the choice twice, as an id in assignedTo and as a text
 * for display, and setAssignee writes both so that they agree. Searches go to the server, with the
 * two choices that are no users put in front of its answer.
 */
import { companyCommands } from '../../../api/network/catalogue/company';
import { errorAlert } from '../../../api/network/catalogue/notices';
import { type Id, sameId } from '../../../core/values';
import { myNS } from '../../../namespace';
import { find, on, openPopup } from '../../../page-kit';
import { ServerList } from '../../../shell/server-list';
import { control, editorForm } from '../editor';
import tJobEntry from '../tJobEntry.hbs';
import tAssigneePopup from './tAssigneePopup.hbs';

interface Assignee {
  id: Id;
  text: string;
}

const nobody: readonly Assignee[] = [
  { id: 0, text: 'Unassigned' },
  { id: -1, text: 'Queue' },
];

/** Who does a saved job. The server names users alone, and not always. */
export function assigneeName(id: Id, name: unknown): string {
  const known = nobody.find((each) => sameId(each.id, id))?.text;
  // The fixed choices win over a name from the server. An empty name falls back to 'You' for one's
  // own id, or to a text such as 'User #12'.
  return known ?? String(name || (sameId(id, myNS.session.userID) ? 'You' : `User #${id}`));
}

export function setAssignee({ id, text }: Assignee): void {
  control('assignedTo').value = String(id);
  find<HTMLInputElement>(editorForm(), '#job_assignedToName').value = text;
}

async function findAssignees(text: string): Promise<Assignee[]> {
  const { list } = await companyCommands.userList.promise(text, false);
  const users = Object.values(list).map(({ id, name, userName }) => ({
    id,
    text: name ? `${name} (${userName})` : userName,
  }));
  // These two are added after the search, so they stay on offer whatever text was typed.
  return [...nobody, ...users];
}

/** Lets people pick who does the job. */
export function pickAssignee(): void {
  const popup = openPopup(tAssigneePopup());
  // Read once as the popup opens; it marks the present assignee in every search result until the
  // popup closes.
  const chosen = control('assignedTo').value;
  const content = find(popup.element, '.page-content');
  const list = new ServerList<Assignee>(content, {
    async fetch(_page, text) {
      try {
        return await findAssignees(text);
      } catch (failure) {
        errorAlert(failure);
        // Thrown again after the alert, so that the list learns of the failure too and does not
        // take it for an empty result.
        throw failure;
      }
    },
    renderRow: (user) => tJobEntry({ ...user, isChosen: sameId(user.id, chosen) }),
    // All of them come at once.
    pageSize: Number.POSITIVE_INFINITY,
    searchForm: find(popup.element, '.searchbar'),
  });
  on(content, 'click', '.job-entry', (_event, row) => {
    popup.close();
    // The name is taken from the row as shown, so the form repeats exactly what was clicked,
    // without the blanks around it.
    setAssignee({ id: String(row.dataset.id), text: row.textContent?.trim() ?? '' });
  });
  list.reload();
}
