/*
 * Tests the counts of placed symbols and the legend made from them, by way of taps, undo, pages
 * and export. The counts are checked at once, as they change along with the shapes, whereas the
 * legend's texts are polled, as they follow later. The counts live in one shared atom, so a test
 * starts by opening a plan or sketch of its own.
 */
import {
  type Editor,
  PageRecordType,
  type TLPageId,
  type TLShape,
  type TLShapeId,
  type TLTextShape,
} from 'tldraw';
import { expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { legendAtom } from '../../state';
import { openPlan, type Plan } from '../../testing/open-plan';
import { nextFrames, openSketch } from '../../testing/open-sketch';
import type { LegendShape } from './legend-shape';

const nest = 'Termite Nest';
const drain = 'Drain';
const legendId = 'shape:legend-root' as TLShapeId;

/** Taps the page with a symbol in hand; gives the last one placed. */
function place({ editor, finger }: Plan, iconId: string, times = 1): TLShape {
  editor.setCurrentTool('select');
  editor.setCurrentTool('legend-tool', { assetId: `asset:icon-${iconId}`, iconId });
  for (let at = 0; at < times; at++) finger.tap([100 + 80 * at, 100]);
  return editor.getOnlySelectedShape() as TLShape;
}

function counts(page: TLPageId): [string, number][] | undefined {
  const icons = legendAtom.get().page[page]?.icons;
  return icons && Object.entries(icons).map(([name, { count }]) => [name, count]);
}

/** The texts of a legend: a name and a number for each row, from top to bottom. */
const rows = (editor: Editor, legend = legendId): string[] =>
  [...editor.getShapeAndDescendantIds([legend])]
    .map((id) => editor.getShape(id) as TLShape)
    .filter((shape): shape is TLTextShape => shape.type === 'text')
    .sort((one, other) => bottom(editor, one) - bottom(editor, other))
    .map((shape) => editor.getShapeUtil(shape).getText(shape) ?? '');
/**
 * A sort key that puts rows before columns. The lower edge is rounded to steps of 20, so texts of
 * one row whose edges differ a little can still tie, and x decides: edges of 38 and 41 both give
 * 20,000 plus x, and an edge of 78 gives 40,000 plus x. This needs x to stay below 10,000.
 */
const bottom = (editor: Editor, { id }: TLShape): number => {
  const { x = 0, maxY = 0 } = editor.getShapePageBounds(id) ?? {};
  return Math.round(maxY / 20) * 10_000 + x;
};

test('symbols are counted as they come and go, also by undo', async () => {
  const plan = await openPlan();
  const { editor } = plan;
  const page = editor.getCurrentPageId();
  place(plan, nest, 3);
  const onlyDrain = place(plan, drain);
  expect(counts(page)).toEqual([
    [nest, 3],
    [drain, 1],
  ]);

  // The mark ends the placing step, so the undo takes back the deletion alone.
  editor.markHistory();
  editor.deleteShape(onlyDrain.id);
  expect(counts(page)).toEqual([[nest, 3]]);
  editor.undo();
  expect(counts(page)).toEqual([
    [nest, 3],
    [drain, 1],
  ]);
  // The first undo removes the drain and the second the third nest, since a tap is a step of its
  // own.
  editor.undo().undo();
  expect(counts(page)).toEqual([[nest, 2]]);
  editor.redo();
  expect(counts(page)).toEqual([[nest, 3]]);
});

test('symbols count on the page that holds them', async () => {
  const plan = await openPlan();
  const { editor } = plan;
  const first = editor.getCurrentPageId();
  const second = PageRecordType.createId('second');
  editor.createPage({ id: second, name: 'Upstairs' });
  place(plan, nest);
  const alone = place(plan, nest);
  const grouped = [place(plan, drain).id, place(plan, drain).id];
  const groupId = 'shape:group' as TLShapeId;
  editor.setCurrentTool('select');
  editor.groupShapes(grouped, { groupId });

  // The drains keep the group as their parent, so they are counted as its descendants.
  editor.moveShapesToPage([alone.id, groupId], second);
  expect([counts(first), counts(second)]).toEqual([
    [[nest, 1]],
    [
      [nest, 1],
      [drain, 2],
    ],
  ]);

  // The first page isn't the one on show; its legend follows all the same.
  await expect.poll(() => rows(editor)).toEqual([nest, '1']);
  editor.deleteShapes(symbolsOn(editor, first));
  // The page keeps its entry with no icons in it, hence [] and not undefined.
  expect([counts(first), counts(second)]).toEqual([
    [],
    [
      [nest, 1],
      [drain, 2],
    ],
  ]);

  editor.markHistory();
  editor.deletePage(second);
  expect(legendAtom.get().page).toEqual({ [first]: { icons: {} } });
  editor.undo();
  // Compared as maps, since the deleted shapes may come back in another order.
  expect(new Map(counts(second))).toEqual(
    new Map([
      [nest, 1],
      [drain, 2],
    ]),
  );
});

const symbolsOn = (editor: Editor, page: TLPageId): TLShapeId[] =>
  [...editor.getPageShapeIds(page)].filter((id) => editor.getShape(id)?.meta.iconId);

test('the legend lists the symbols and stays in its corner', async () => {
  const plan = await openPlan();
  const { editor } = plan;
  const legend = (): LegendShape => editor.getShape(legendId) as LegendShape;
  // The nests are placed first and then the drain; [1] picks the drain, whose tap the undo below
  // takes back.
  const last = [place(plan, nest, 3), place(plan, drain)][1] as TLShape;
  await expect.poll(() => rows(editor)).toEqual([nest, '3', drain, '1']);
  // Two rows of 30, with 10 before, between and behind them.
  expect(legend()).toMatchObject({ x: 1610, y: 1088 - 90 - 10, props: { h: 90 } });

  // One step back takes away the symbol, and nothing of the legend's own.
  editor.undo();
  expect(editor.getShape(last.id)).toBeUndefined();
  await expect.poll(() => rows(editor)).toEqual([nest, '3']);
  editor.deleteShapes(symbolsOn(editor, editor.getCurrentPageId()));
  await expect.poll(() => rows(editor)).toEqual([]);
  // The lower edge hasn't moved: 988 + 90 and 1028 + 50 are both 1078.
  expect(legend()).toMatchObject({ y: 1028, props: { h: 50 } });
});

test('a page that is duplicated has counts and a legend of its own', async () => {
  const plan = await openPlan();
  const { editor } = plan;
  place(plan, nest, 2);
  await expect.poll(() => rows(editor)).toEqual([nest, '2']);
  editor.duplicatePage(editor.getCurrentPageId());
  const copy = editor.getCurrentPageId();
  expect(counts(copy)).toEqual([[nest, 2]]);
  place(plan, drain);
  // The copy's legend has an id of its own, so it is found by its type.
  const legend = editor.getCurrentPageShapes().find(({ type }) => type === 'legend');
  await expect.poll(() => rows(editor, legend?.id)).toEqual([nest, '2', drain, '1']);
});

test('a stored drawing opens with the legend that it was stored with', async () => {
  const plan = await openPlan();
  place(plan, nest, 2);
  await expect.poll(() => rows(plan.editor)).toEqual([nest, '2']);
  const canvasData = structuredClone(plan.sketch.exportJson());
  const page = plan.editor.getCurrentPageId();
  const entry = canvasData.legend.page[page]?.icons[nest];
  // Two symbols are on the page, so a 7 in the legend can only come from the stored count and not
  // from counting again.
  if (entry) entry.count = 7;

  const { editor } = await openPlan({ canvasData });
  expect(counts(page)).toEqual([[nest, 7]]);
  await expect.poll(() => rows(editor)).toEqual([nest, '7']);

  // A plan without data empties the atom, so counts of one drawing don't reach the next.
  await openPlan();
  expect(legendAtom.get().page).toEqual({});
});

test('looking at a stored drawing leaves nothing to save', async () => {
  const before = await openSketch();
  const meta = { iconId: nest, assetId: 'asset:icon' };
  before.editor.createShape({ type: 'image', props: { w: 64, h: 64 }, meta });
  await expect.poll(() => rows(before.editor)).toEqual([nest, '1']);
  const canvasData = before.sketch.exportJson();
  before.close();

  const onExitInvoked = vi.fn();
  await openSketch({ canvasData, canExit: true, onExitInvoked });
  // Updates that come late after opening get their chance here, before the exit is tried.
  await nextFrames();
  // Here page is the browser's page, not a page id as in other tests.
  await page.getByTestId('main-menu.button').click();
  await page.getByRole('menuitem', { name: 'Exit' }).click();
  expect(onExitInvoked).toHaveBeenCalledWith(false);
});

test('a page is exported with its own legend, whichever page is on show', async () => {
  const plan = await openPlan();
  const { editor, sketch } = plan;
  const first = editor.getCurrentPageId();
  place(plan, nest);
  await expect.poll(() => rows(editor)).toEqual([nest, '1']);
  const second = sketch.createPage({ name: 'Empty' });
  editor.setCurrentPage(second);
  // Waits for a first shape on the new page, so that the false below isn't due to a legend that
  // hasn't come yet.
  await expect.poll(() => editor.getCurrentPageShapeIds().size).toBeGreaterThan(0);
  // The text looked for is the filter's id from drawBox(), which an empty legend doesn't draw. No
  // export at all gives undefined, which isn't equal to false.
  const hasLegend = async (page: TLPageId): Promise<boolean | undefined> =>
    (await (await sketch.exportSvg(page))?.text())?.includes('dropshadow');
  for (const shown of [first, second]) {
    editor.setCurrentPage(shown);
    expect([await hasLegend(first), await hasLegend(second)]).toEqual([true, false]);
  }
});
