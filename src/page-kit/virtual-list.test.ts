/*
 * Runs the list on 20,000 items whose rows differ from the estimated height, so that positions
 * shift as rows are measured. `openList` builds a scrolling page with titled groups; `texts` and
 * `middle` read what the document holds and what people would see. Some tests send the scroll
 * event themselves to have the list redrawn at once, others wait for `frame`. The search test
 * builds a page and a list of its own.
 */
import { expect, it } from 'vitest';
import { pages, VirtualList } from '.';

interface Client {
  name: string;
  lines: number;
}

const frame = (): Promise<number> => new Promise(requestAnimationFrame);

/** Names run from A to T, a thousand each; rows are of three heights, none of them the estimate. */
const clients: Client[] = Array.from({ length: 20_000 }, (_none, place) => ({
  name: `${String.fromCharCode(65 + place / 1000)}${place}`,
  lines: 1 + (place % 3),
}));

function openList(): { content: HTMLElement; list: VirtualList<Client> } {
  const { element } = pages.open(
    'clients',
    `<div class="page"><div class="page-content"><div class="list"></div></div></div>`,
  );
  const list = new VirtualList(element.querySelector('.list') as HTMLElement, {
    items: clients,
    rowHeight: 100,
    renderRow: ({ name, lines }, _index, previous) => {
      const letter = name.charAt(0);
      const starts = previous?.name.charAt(0) !== letter;
      const mark = starts ? `class="last-title" last-title="${letter}"` : '';
      return `<li ${mark} style="height:${lines * 40}px">${name}</li>`;
    },
  });
  return { content: element.querySelector('.page-content') as HTMLElement, list };
}

const texts = (content: HTMLElement, selector = 'li'): (string | null)[] =>
  [...content.querySelectorAll(selector)].map(({ textContent }) => textContent);

/** The text in the middle of the screen and how far it stands from the top. */
function middle(content: HTMLElement): [string | null | undefined, number] {
  const { top, height, left, width } = content.getBoundingClientRect();
  const row = document.elementFromPoint(left + width / 2, top + height / 2)?.closest('li');
  return [row?.textContent, Math.round(row?.getBoundingClientRect().top ?? 0)];
}

it('opens and scrolls 20,000 rows without a stall, with few in the document', async () => {
  const start = performance.now();
  const { content } = openList();
  expect(texts(content).slice(0, 3)).toEqual(['A', 'A0', 'A1']);
  for (let step = 1; step <= 50; step += 1) {
    // The list is about 2,000,000 pixels high at first, so a step passes some 400 rows, far more
    // than the 40 drawn ahead.
    content.scrollTop = (content.scrollHeight / 50) * step;
    content.dispatchEvent(new Event('scroll'));
    expect(texts(content).length).toBeLessThan(200);
  }
  expect(texts(content).at(-1)).toBe('T19999');
  expect(performance.now() - start).toBeLessThan(5000);
});

it('titles each group once, wherever it is scrolled to', async () => {
  const { content } = openList();
  // Half and a twentieth of the height land near places 10,000 and 1000, where groups begin; 0.52
  // lands within a group.
  for (const share of [0.5, 0.52, 0.05, 0]) {
    content.scrollTop = content.scrollHeight * share;
    content.dispatchEvent(new Event('scroll'));
    for (const title of content.querySelectorAll('.list-group-title')) {
      const place = Number(title.nextElementSibling?.textContent?.slice(1));
      expect(place % 1000).toBe(0);
    }
  }
  expect(texts(content, '.list-group-title')).toEqual(['A']);
});

it('keeps what is seen in place while rows above are measured', async () => {
  const { content } = openList();
  content.scrollTop = 500_000;
  await frame();
  await frame();
  // Going up draws rows that counted as 100 pixels. One that turns out 40 high pulls those below
  // it up by 60, which the list takes off `scrollTop`, so that what is seen moves by the scrolled
  // distance alone.
  for (let step = 0; step < 30; step += 1) {
    const [name, top] = middle(content);
    content.scrollTop -= 60;
    await frame();
    await frame();
    const row = [...content.querySelectorAll('li')].find((li) => li.textContent === name);
    expect(Math.round(row?.getBoundingClientRect().top ?? 0)).toBe(top + 60);
  }
});

it('shows chosen rows from the top, changes one in place, and takes new items', () => {
  const { content, list } = openList();
  content.scrollTop = 5000;
  list.showOnly([1500, 3]);
  // Rows come in the order asked for, and titles follow from the row shown above: nothing above
  // B1500, and a B above A3.
  expect(texts(content)).toEqual(['B', 'B1500', 'A', 'A3']);
  expect(content.scrollTop).toBe(0);
  // 3 is a position in the items, not a place on the screen. The change is made in a copy, so the
  // shared `clients` stay as they are.
  list.replace(3, { name: 'Acme', lines: 1 });
  expect(texts(content)).toEqual(['B', 'B1500', 'A', 'Acme']);
  list.replaceAll([]);
  expect(texts(content)).toEqual([]);
});

it('brings an item that was never drawn to the top, and tells which one stands there', async () => {
  const { content, list } = openList();
  expect(list.itemAtTop).toBeUndefined();
  content.scrollTop = 5000;
  await frame();
  for (const index of [15_432, 7001]) {
    // The first jump relies on estimated heights; the row is then drawn and measured, and a second
    // one makes up the difference.
    list.scrollTo(index);
    const row = [...content.querySelectorAll('li')].find(
      ({ textContent }) => textContent === clients[index]?.name,
    );
    const { top } = content.getBoundingClientRect();
    expect(Math.abs((row?.getBoundingClientRect().top ?? 0) - top)).toBeLessThan(1);
    expect(list.itemAtTop).toBe(clients[index]);
  }
});

it('searches a long list while people type on, for what they typed last', async () => {
  const { element } = pages.open(
    'clients',
    `<div class="page"><form><input type="search"></form>
      <div class="page-content"><div class="list"></div></div>
      <div class="searchbar-not-found" hidden></div></div>`,
  );
  const [form, input, list, notice] = ['form', 'input', '.list', '.searchbar-not-found'].map(
    (selector) => element.querySelector(selector) as HTMLInputElement,
  ) as [HTMLElement, HTMLInputElement, HTMLElement, HTMLElement];
  /** Takes as long as on a slow phone. */
  const matches = (query: string) => (client: Client) => {
    // 20,000 items at 0.02 ms take about 400 ms, so the search pauses many times between its steps
    // of 15 ms.
    const end = performance.now() + 0.02;
    while (performance.now() < end);
    return client.name.toLowerCase().includes(query);
  };
  const renderRow = ({ name }: Client): string => `<li>${name}</li>`;
  const search = { form, matches };
  const { shown } = new VirtualList(list, { items: clients, rowHeight: 20, renderRow, search });
  await shown;
  const type = (text: string): void => {
    input.value = text;
    input.dispatchEvent(new Event('input', { bubbles: true }));
  };
  type('q');
  // The search for 'q' has only begun, so the old rows still stand. Q16000 and its group would
  // match, but the next query ends that search before it shows them.
  expect(texts(list)[0]).toBe('A0');
  type('b1234');
  await expect.poll(() => texts(list)).toEqual(['B1234']);
  type('nobody');
  // Rows are replaced before their number is told, so the list is already empty when the notice
  // shows.
  await expect.poll(() => notice.hidden).toBe(false);
  expect(texts(list)).toEqual([]);
});
