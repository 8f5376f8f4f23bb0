/*
 * Opens three sample pages with lists. The clients are all handed to a `VirtualList`, which
 * searches them in memory; the invoices come to a `ServerList` in portions from a delayed function
 * that plays the server; the jobs are fixed markup with tabs and swipe actions. Each page is
 * opened first, because the lists and the pull gesture are attached to elements found in it.
 */
import { wait } from '../core/wait';
import { find, GLOBAL_TOAST, pages, pullToRefresh, VirtualList } from '../page-kit';
import { ServerList } from '../shell/server-list';
import { pageBar, row, searchField } from './page-markup';
import { type SampleClient, sampleClients } from './sample-rows';

export function showClients(clients: SampleClient[]): void {
  const { element } = pages.open(
    'clients',
    `<div class="page">${pageBar('Clients')}
      ${searchField}
      <div class="page-content"><div class="list"></div><div class="searchbar-not-found" hidden>Nothing found</div></div>
      <button type="button" class="fab" aria-label="New client">+</button></div>`,
  );
  new VirtualList(find(element, '.list'), {
    items: clients,
    rowHeight: 80,
    // Expects the clients sorted by company name, as a letter is marked wherever it differs from
    // the row before. With Acme, Apex and Birch, Acme and Birch carry a mark; the first row has no
    // `previous` and so gets one too.
    renderRow: ({ companyName, name, primaryAddress }, _index, previous) => {
      const letter = companyName.charAt(0);
      const marks = previous?.companyName.startsWith(letter)
        ? ''
        : ` class="last-title" last-title="${letter}"`;
      return `<li${marks}>${row(companyName, name, primaryAddress)}</li>`;
    },
    search: {
      form: find(element, 'form'),
      // Only the name is put into lower case here, so the query has to arrive in lower case.
      matches:
        (query) =>
        ({ companyName }) =>
          companyName.toLowerCase().includes(query),
    },
  });
}

export function showServerList(): void {
  const { element } = pages.open(
    'server-list',
    `<div class="page">${pageBar('Invoices')}
      ${searchField}
      <div class="page-content"><div class="list"><ul></ul></div><div class="list-end"></div><div class="searchbar-not-found" hidden>No invoices found</div></div></div>`,
  );
  const clients = sampleClients(90);
  const list = new ServerList(find(element, '.page-content'), {
    // An empty text is part of every name and so finds all 90 clients. Pages count from 0: pages 0
    // to 3 hold 20 rows each, page 4 the last 10, and a later one is empty.
    async fetch(page, text) {
      await wait(700);
      const found = clients.filter(({ companyName }) => companyName.toLowerCase().includes(text));
      return found.slice(page * 20, page * 20 + 20);
    },
    renderRow: ({ companyName, name }) => `<li>${row(companyName, name)}</li>`,
    searchForm: find(element, 'form'),
  });
  list.reload();
}

export function showJobs(): void {
  // `tag` is markup, and an empty string leaves the place beside the title free.
  const job = (title: string, tag: string): string => `
    <li class="swipeout">
      <button type="button" class="item swipeout-content"><div class="item-inner">
        <div class="item-title-row"><div class="item-title">${title}</div>${tag}</div>
        <div class="item-text"><b>Company:</b> Harbour Towers</div>
        <div class="item-text"><b>Due:</b> 5th Mar 2024 9:30 am</div>
      </div></button>
      <button type="button" class="row-button swipeout-more">More</button>
      <div class="swipeout-actions-left"><a>Call</a><a>SMS</a><a>Email</a></div>
      <div class="swipeout-actions-right"><a>Edit</a><a>Accept</a><a>Reject</a><a>Re-schedule</a><a class="danger">Archive</a></div>
    </li>`;
  // Kept as a list because the Day tab shows the third job again. The 3 in the tab bar is written
  // by hand and has to follow the number of rows.
  const rows = [
    job('Leaking tap in 12B', '<span class="tag tag-green">Paid</span>'),
    job(
      'Yearly inspection of the smoke alarms on all floors',
      '<span class="tag tag-orange">Unpaid</span>',
    ),
    job('Gate motor', ''),
  ];
  const { element } = pages.open(
    'jobs',
    `<div class="page">${pageBar('Jobs')}
      <div class="tabbar"><a class="tab-link" aria-current="true" href="#all">All <span class="tab-chip">3</span></a><a class="tab-link" href="#day">Day</a><a class="tab-link" href="#queue">Queue</a></div>
      <div class="page-content">
        <div class="tab active list" id="all"><ul>${rows.join('')}</ul></div>
        <div class="tab list" id="day"><ul>${rows[2]}</ul></div>
        <div class="tab searchbar-not-found" id="queue">Nothing found</div>
      </div></div>`,
  );
  // The pull waits a second and a half and leaves the rows as they are.
  pullToRefresh(find(element, '.page-content'), () => wait(1500));
  GLOBAL_TOAST.show('Swipe for more actions.');
}
