import {
  type Editor,
  getIndexAbove,
  getIndexBelow,
  getIndexBetween,
  type IndexKey,
  type TLPageId,
} from 'tldraw';

/** Moves a page to another place in the list, by a key that sorts it there. */
export function movePage(editor: Editor, id: TLPageId, from: number, to: number): void {
  const pages = editor.getPages();
  const before = from > to ? pages[to - 1] : pages[to];
  const after = from > to ? pages[to] : pages[to + 1];
  const index = keyBetween(before?.index, after?.index ?? undefined);
  if (index === editor.getPage(id)?.index) return;
  editor.markHistory('moving page');
  editor.updatePage({ id, index });
}

function keyBetween(before?: IndexKey, after?: IndexKey): IndexKey {
  if (!after) return getIndexAbove(before);
  return before ? getIndexBetween(before, after) : getIndexBelow(after);
}
