/*
 * Lists an asset's notes in a tab, with a search bar and a button for writing a new one. The notes
 * come in one request. The reload function serves both the composer and the caller.
 */
import { type AssetNote, assetCommands } from '../../../api/network/catalogue/assets';
import type { Id } from '../../../core/values';
import { find, on, searchBar } from '../../../page-kit';
import { ServerList } from '../../../shell/server-list';
import { composeNote } from '../../notes/composer';
import tAssetNote from './tAssetNote.hbs';
import tAssetNotes from './tAssetNotes.hbs';

/** The function that it gives lists the notes anew. */
export function drawNotes(tab: HTMLElement, assetID: Id): () => void {
  tab.innerHTML = tAssetNotes();
  const searchForm = find<HTMLFormElement>(tab, '.searchbar');
  const list = new ServerList<AssetNote>(find(tab, '.page-content'), {
    fetch: async () =>
      Object.values((await assetCommands.getNotes.promise(assetID, false)).payload ?? []),
    renderRow: tAssetNote,
    // All come at once.
    pageSize: Number.POSITIVE_INFINITY,
  });
  searchBar(searchForm);
  // The search is cleared first, so that the fresh list doesn't appear under an old search text.
  const reload = (): void => {
    searchForm.reset();
    searchForm.classList.remove('searchbar-active');
    list.reload();
  };

  on(tab, 'click', '.fab', () =>
    composeNote({
      placeholder: 'Content',
      height: 400,
      // Shows the note that the server gives back at the top of the list. If the request fails,
      // nothing is inserted.
      async send(text) {
        const note = await assetCommands.addNote.promise(assetID, text);
        find(tab, 'ul').insertAdjacentHTML('afterbegin', tAssetNote(note));
      },
      onSaved: reload,
    }),
  );
  return reload;
}
