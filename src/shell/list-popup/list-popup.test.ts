/*
 * Opens the client list popup with a few records and checks what people see in it: group titles,
 * search results, text from the server and how the popup closes. The tests share one page and the
 * state in VLISTRENDER, so openClients closes the popup of the test before and then hands back
 * ways to read the rows and to search.
 */
import { expect, it } from 'vitest';
import { openPopups } from '../../page-kit';
import { createVirtualListPopup, VLISTRENDER } from './virtual-list-popup';

const client = (id: number, companyName: string, more = {}): object => ({
  id,
  companyName,
  primaryContactName: '',
  ...more,
});

function openClients(items: object[]): { rows: () => string[]; search: (query: string) => void } {
  VLISTRENDER.closePopup();
  const { element } = createVirtualListPopup(
    'Clients',
    items,
    '<a class="link vlist-new-client">New</a>',
    VLISTRENDER.renderClientListNoSwipe,
    'client-list',
    'client-new',
  );
  const input = element.querySelector('input') as HTMLInputElement;
  return {
    // A record's row is told by its data-key and a title by its text, so one list shows both in
    // their order.
    rows: () =>
      [...element.querySelectorAll('.list-group-title, .item')].map(
        (row) => (row as HTMLElement).dataset.key ?? row.textContent ?? '',
      ),
    search: (query) => {
      input.value = query;
      input.dispatchEvent(new InputEvent('input', { bubbles: true }));
    },
  };
}

/**
 * Records of one letter stand together, because a title is drawn where the letter differs from
 * that of the record above.
 */
const clients = [
  client(11, ''),
  client(12, 'acme'),
  client(13, 'Apex', { primaryContactName: 'Berta <b>Ruiz</b>', latestNote: null }),
  client(14, 'Bayside', { contacts: [{ name: 'acme' }] }),
];

// Client 11 has no name and so no title; 'acme' and 'Apex' share A, as letters are compared in
// capitals.
it('titles each run of first letters, again at every opening', () => {
  for (let opening = 0; opening < 2; opening += 1) {
    expect(openClients(clients).rows()).toEqual(['11', 'A', '12', '13', 'B', '14']);
  }
});

// The query is trimmed and put in small letters. 'acme' finds 12 but not 14, whose match lies in a
// list inside the record.
it.each([
  ['  BERTA ', ['A', '13']],
  ['12', ['A', '12']],
  ['acme', ['A', '12']],
  ['nobody', []],
  ['', ['11', 'A', '12', '13', 'B', '14']],
])('a search for "%s" finds records by any field', async (query, found) => {
  const { rows, search } = openClients(clients);
  // Empties the list first, so that the empty query has to bring the rows back.
  search('zzz');
  search(query);
  expect(rows()).toEqual(found);
  const notice = document.querySelector<HTMLElement>('#client-list .searchbar-not-found');
  await expect.poll(() => notice?.hidden).toBe(found.length > 0);
});

it('shows what the server sent as text', () => {
  openClients(clients);
  expect(document.querySelector('#client-list li b b')).toBeNull();
  expect(document.querySelector('#client-list')?.textContent).toContain('Berta <b>Ruiz</b>');
});

it('is closed by its chevron, forgotten however it closes, and open again for the next', async () => {
  openClients(clients);
  const first = VLISTRENDER.modalPopup;
  document.querySelector<HTMLElement>('#tPopupVirtualClose')?.click();
  await first?.closed;
  expect(VLISTRENDER.modalPopup).toBeNull();

  openClients([]);
  // Closed directly, not through closePopup, so modalPopup is cleared by what
  // createVirtualListPopup hangs on the popup's closed promise.
  const second = openPopups()[0];
  second?.close();
  await second?.closed;
  expect(VLISTRENDER.modalPopup).toBeNull();
});
