/*
 * Handles taps on the tabs and note buttons of a client's locations. One pair of listeners on the
 * whole list serves every location, and each handler learns from the tapped element's data
 * attributes which location is meant. Panes are found by ids that contain the location's id, so
 * these must match the markup.
 */
import { noteCommands } from '../../../api/network/catalogue/notes';
import { type Id, isOn } from '../../../core/values';
import { quillavenState } from '../../../namespace';
import { on, pageObject } from '../../../page-kit';
import { OFF_LINE, offerAnotherTry } from '../../../shell/server-list';

const FETCHING = '...fetching...';

/** The notes and documents of each place, which come from the server when their tab is tapped. */
export const locationTabs = {
  init(list: HTMLElement): void {
    on(list, 'click', '.client-location-tabs .tab-link', (_event, link) =>
      locationTabs.clickTab(link),
    );
    on(list, 'click', '.client-loc-add-note', (_event, button) => locationTabs.newNote(button));
  },

  async clickTab({ dataset }: HTMLElement): Promise<void> {
    const { tab, id: locationID = 0 } = dataset;
    if (tab === 'notes') {
      // Gives people something to see at once, until `showNotes` replaces it with notes, the
      // off-line message or an offer to try again.
      tellInstead(locationID, FETCHING);
      await showNotes(locationID);
    }
    if (tab === 'resources') {
      const pane = document.getElementById(`clientviewPage_loc_res_${locationID}`);
      if (!pane) return;
      pane.textContent = FETCHING;
      (await pageObject('resourcelistPage')).openInCRMContainer(pane, null, { locationID });
    }
  },

  async newNote({ dataset }: HTMLElement): Promise<void> {
    const { id: locationID = 0 } = dataset;
    const list = await pageObject('notelistPage');
    // The notes are fetched again only once a note has been made; a rejection leaves the list as
    // it stands.
    list.newNotePromise({ locationID }).then(
      () => showNotes(locationID),
      () => {},
    );
  },
};

const notesArea = (locationID: Id): HTMLElement | null =>
  document.getElementById(`clientviewPage_loc_notes_${locationID}_content`);

/** Where the notes would stand. */
function tellInstead(locationID: Id, text: string): void {
  const area = notesArea(locationID);
  if (area) area.textContent = text;
}

async function showNotes(locationID: Id): Promise<void> {
  // Checked before anything is requested, so no fetch is begun off line.
  if (isOn(quillavenState.offlineMode)) {
    tellInstead(locationID, OFF_LINE);
    return;
  }
  const list = await pageObject('notelistPage');
  try {
    const { data } = await noteCommands.fetchNotes.promise(0, { locationID, nolimit: true }, '');
    // Looked up only after the reply, since the pane may have been redrawn or removed meanwhile;
    // if it is gone the reply is dropped.
    const area = notesArea(locationID);
    if (area) area.innerHTML = list.generateListHTML(data) || 'No notes.';
  } catch (failure) {
    const area = notesArea(locationID);
    // Another try runs this whole method again for the same location, including the off-line
    // check.
    if (area) offerAnotherTry(area, () => showNotes(locationID), failure);
  }
}
