/*
 * Tests the sketch editor in a browser, through its menus and buttons as well as through two
 * handles: `sketch`, for pages, export and import, and `editor`, for tldraw's shapes and history.
 * Most tests open a fresh editor, draw squares and compare shapes, picture sizes or what the exit
 * callback was told. Sheets, legends and pages may settle a little after a change, which is why
 * `nextFrames` or a waiting check often stands before an expectation.
 */
import type { Editor, TLContent } from 'tldraw';
import { expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import type { ImportedImage, SketchDocument } from '.';
import { nextFrames, openSketch, shapesOf, showSketch } from './testing/open-sketch';

/**
 * Decodes the picture, so the size is that of real pixels. A missing picture makes the decoding
 * reject and fails the test.
 */
const sizeOf = async (picture: Blob | undefined): Promise<number[]> => {
  const { width, height } = await createImageBitmap(picture as Blob);
  return [width, height];
};
const draw = (editor: Editor, x = 0, y = 0, size = 100): void =>
  void editor.createShape({ type: 'geo', x, y, props: { w: size, h: size } });
async function chooseInMenu(entry: string): Promise<void> {
  await page.getByTestId('main-menu.button').click();
  await page.getByRole('menuitem', { name: entry }).click();
}

test('a drawing begins on a sheet of whole cells, with its legend in the corner', async () => {
  const { editor } = await openSketch();
  // Both sides are whole cells of 16: 120 across and 68 down. The legend starts 310 left of the
  // right edge and 60 above the lower one.
  expect(shapesOf(editor, 'grid')).toMatchObject([
    { id: 'shape:grid-root', x: 0, y: 0, props: { w: 1920, h: 1088, gridSize: 16 } },
  ]);
  expect(shapesOf(editor, 'legend')).toMatchObject([{ id: 'shape:legend-root', x: 1610, y: 1028 }]);

  // Neither undo nor deleting by id may take the sheet away.
  editor.undo().deleteShapes(['shape:grid-root' as never]);
  expect(shapesOf(editor, 'grid')).toHaveLength(1);
  draw(editor, 50, 50);
  // What is drawn over the sheet becomes its child.
  expect(shapesOf(editor, 'geo')[0]?.parentId).toBe('shape:grid-root');
});

test('a sheet comes and goes with its page', async () => {
  const { sketch, editor } = await openSketch();
  editor.markHistory('page');
  const second = sketch.createPage({ name: 'Roof' });
  editor.setCurrentPage(second);
  await nextFrames();
  draw(editor, 50, 50);
  editor.markHistory('copy');
  editor.duplicatePage(second);
  await nextFrames();
  // The first page, the new one and its copy have a sheet each, and the copied sheet lies at the
  // origin like the others.
  expect(shapesOf(editor, 'grid').map(({ x, y }) => [x, y])).toEqual(Array(3).fill([0, 0]));
  expect(shapesOf(editor, 'legend')).toHaveLength(3);

  sketch.removePage(second);
  expect(shapesOf(editor, 'grid')).toHaveLength(2);
  expect(shapesOf(editor, 'geo')).toHaveLength(1);
  // Two steps back, past the marks "copy" and "page", lead to the single first page.
  editor.undo().undo();
  expect([sketch.getPages().length, shapesOf(editor, 'grid').length]).toEqual([1, 1]);

  sketch.clear();
  await nextFrames();
  expect([sketch.getPages().length, shapesOf(editor, 'grid').length]).toEqual([1, 1]);
});

test('a page whose contents are copied with their sheet keeps one sheet', async () => {
  const { sketch, editor } = await openSketch();
  draw(editor, 300, 200);
  // The ids of the whole page include the sheet and the legend, so pasting brings a second pair to
  // a page that already has one.
  const content = editor.getContentFromCurrentPage([...editor.getCurrentPageShapeIds()]);
  editor.setCurrentPage(sketch.createPage());
  const hasOneSheetEach = (): void => {
    // Counts over both pages, so two of each means one per page. It is awaited before the paste,
    // so that the new page has its own sheet by then, and again after it.
    expect([shapesOf(editor, 'grid').length, shapesOf(editor, 'legend').length]).toEqual([2, 2]);
  };
  await vi.waitFor(hasOneSheetEach);
  editor.putContentOntoCurrentPage(content as TLContent, { point: { x: 900, y: 900 } });
  await nextFrames();
  await vi.waitFor(hasOneSheetEach);
  const shapes = editor.getCurrentPageShapes();
  const [sheet, ...others] = shapes.filter(({ type }) => type === 'grid');
  expect(others).toEqual([]);
  const copy = shapes.find(({ type }) => type === 'geo');
  // The square keeps its place on the sheet, though the paste was aimed at 900, 900.
  expect(copy).toMatchObject({ parentId: sheet?.id, x: 300, y: 200 });
});

test('a page is exported as large as its sheet, or as what is on it', async () => {
  const { sketch, editor } = await openSketch({ width: 1000, height: 700 });
  // The square reaches to 1400 by 1100, beyond the sheet. The sheet itself is 1000 by 700 rounded
  // up to whole cells: 63 * 16 = 1008 and 44 * 16 = 704.
  draw(editor, 900, 600, 500);
  expect(await sizeOf(await sketch.exportPng())).toEqual([1008, 704]);
  const _settings = { ignoreGridDimensions: true };
  const whole = await sketch.exportJpeg({ _settings });
  expect(whole?.type).toBe('image/jpeg');
  // With the sheet's measures ignored, the picture has to reach the square's right edge at 1400.
  expect((await sizeOf(whole))[0]).toBeGreaterThanOrEqual(1400);
  expect(await (await sketch.exportSvg())?.text()).toMatch(/^<svg.*viewBox="0 0 1008 704"/s);
  const content = JSON.parse(await ((await sketch.exportImage({ format: 'json' })) as Blob).text());
  // The sheet, its legend and the square.
  expect(content.shapes).toHaveLength(3);
});

test('without a sheet the measures of the drawing count, and an empty page has no picture', async () => {
  const { sketch, editor } = await openSketch({ width: 1000, height: 700, displayGrid: false });
  const first = sketch.getCurrentPage().id;
  draw(editor);
  const empty = sketch.createPage({ name: 'Empty' });
  await nextFrames();
  expect(shapesOf(editor, 'grid')).toEqual([]);
  await expect(sketch.exportPng({ page: empty })).rejects.toThrow('Could not construct SVG.');
  // The other page is current now, so this shows that the page asked for is exported, not the one
  // in view.
  editor.setCurrentPage(empty);
  expect(await sizeOf(await sketch.exportPng({ page: first }))).toEqual([1008, 704]);
});

test('a stored drawing comes back as it was, and counts as saved', async () => {
  const before = await openSketch();
  draw(before.editor, 300, 200);
  // Goes through text and back, as storage would do it, so anything that JSON can't hold would
  // show up as a difference.
  const stored: SketchDocument = JSON.parse(JSON.stringify(before.sketch.exportJson()));
  before.close();

  const onExitInvoked = vi.fn();
  const { sketch, editor } = await openSketch({ canvasData: stored, canExit: true, onExitInvoked });
  await nextFrames();
  expect(sketch.exportJson().draw.document).toEqual(stored.draw?.document);
  // Loading leaves no step to undo, and exit reports `false`: nothing unsaved.
  expect(editor.getCanUndo()).toBe(false);
  await chooseInMenu('Exit');
  expect(onExitInvoked).toHaveBeenCalledWith(false);
});

test('what could not be saved counts as unsaved', async () => {
  const onExitInvoked = vi.fn();
  const onSaveInvoked = vi.fn<() => Promise<void>>().mockResolvedValue();
  await openSketch({ canSave: true, canExit: true, onExitInvoked, onSaveInvoked });
  await nextFrames();
  // Gathers what exit reports: `true` for a drawing never saved, `false` after a save, and `true`
  // again once a save has been rejected, though nothing was drawn in between.
  const answers: boolean[] = [];
  const exit = async (): Promise<void> => {
    await chooseInMenu('Exit');
    answers.push(onExitInvoked.mock.lastCall?.[0]);
  };
  await exit();
  await chooseInMenu('Save');
  await exit();
  onSaveInvoked.mockRejectedValue(new Error('Full.'));
  await chooseInMenu('Save');
  await exit();
  expect(answers).toEqual([true, false, true]);
});

test('a save waits for the picture that people have just put on the sheet', async () => {
  const saved: unknown[] = [];
  const onExitInvoked = vi.fn();
  const { editor } = await openSketch({
    canSave: true,
    canExit: true,
    onExitInvoked,
    onSaveInvoked: (sketch) => saved.push(sketch.exportJson()),
  });
  const picture = new OffscreenCanvas(40, 30);
  picture.getContext('2d')?.fillRect(0, 0, 9, 9);
  const file = new File([await picture.convertToBlob()], 'tap.png', { type: 'image/png' });
  const { promise: arrival, resolve: arrive } = Promise.withResolvers<void>();
  // Kept before the spy takes its place, so that the held-back call can still do the real reading.
  const read = FileReader.prototype.readAsDataURL;
  const reading = vi.spyOn(FileReader.prototype, 'readAsDataURL');
  // Holds the file's reading until `arrive` is called, which keeps the picture unfinished for as
  // long as the test needs. A plain `function` is used because `this` must be the reader.
  reading.mockImplementation(function (this: FileReader, content) {
    void arrival.then(() => read.call(this, content));
  });
  await editor.putExternalContent({ type: 'files', files: [file], ignoreParent: false });
  expect(shapesOf(editor, 'image')).toHaveLength(1);
  await chooseInMenu('Save');
  // Nobody is asked about changes that are about to be saved.
  await chooseInMenu('Exit');
  // Gives a save that doesn't wait the time to happen. It would then lack the picture's data, and
  // the check of `saved` below would fail.
  await nextFrames();
  arrive();
  await vi.waitUntil(() => saved.length);
  reading.mockRestore();
  expect(JSON.stringify(saved)).toContain('"src":"data:image/png;base64,');
  // One single call with `false`: exit waited for the save as well.
  await vi.waitFor(() => expect(onExitInvoked.mock.calls).toEqual([[false]]));
});

test('a drawing that can’t be read is left alone, with a way out', async () => {
  const onExitInvoked = vi.fn();
  const onMount = vi.fn();
  // A schema version that tldraw can't load, so the editor never mounts. What is shown instead
  // offers only the exit, and no button that could write over the stored drawing.
  const schema = { schemaVersion: 99, sequences: {} };
  const canvasData = { draw: { document: { store: {}, schema }, session: {} } } as never;
  showSketch({ canvasData, canSave: true, onExitInvoked, onMount });
  await page.getByRole('button', { name: 'Exit' }).click();
  expect(onExitInvoked).toHaveBeenCalledWith(false);
  expect(onMount).not.toHaveBeenCalled();
  expect(document.querySelector('[data-testid="toolbar.form-sketch-save"]')).toBeNull();
});

test('photos take the place of the pages before, as far as there is room', async () => {
  const { sketch, editor } = await openSketch({ displayGrid: false });
  const surface = Object.assign(document.createElement('canvas'), { width: 30, height: 20 });
  const imageData = surface.toDataURL();
  const photo = (index: number): ImportedImage => ({
    imageData,
    imageInfo: { w: 30, h: 20, name: `Photo ${index + 1}`, mimeType: '', meta: { index } },
  });
  // Of 41 photos 39 find room, and the returned number says so.
  expect(await sketch.importImages(Array.from({ length: 41 }, (_, index) => photo(index)))).toBe(
    39,
  );
  const pages = sketch.getPages();
  // Names run from "Photo 1" without a gap, so the page that was there before is gone and the
  // order is kept.
  expect(pages.map(({ name }) => name)).toEqual(pages.map((_, index) => `Photo ${index + 1}`));
  expect(sketch.getCurrentPage()).toMatchObject({ name: 'Photo 1', meta: { index: 0 } });
  expect(shapesOf(editor, 'image')[0]).toMatchObject({ x: 0, y: 0, isLocked: true });
  expect(editor.getCanUndo()).toBe(false);
  // A photo without a sheet keeps its own size, with no rounding to cells.
  expect(await sizeOf(await sketch.exportPng())).toEqual([30, 20]);
});

test('a long page name leaves people the button to save', async () => {
  const { editor } = await openSketch({ canSave: true });
  editor.renamePage(editor.getCurrentPageId(), 'Upper floor with the bathroom and both bedrooms');
  // Nearly the whole button must be visible, so a toolbar pushed aside by the name fails.
  await expect
    .element(page.getByTestId('toolbar.form-sketch-save'))
    .toBeInViewport({ ratio: 0.99 });
});

test('an address that people paste is a text, and nobody is asked for what is there', async () => {
  const { editor } = await openSketch();
  // Pasted as an address, it must end as a text shape and not as an embedded player or a preview
  // of the page.
  await editor.putExternalContent({ type: 'url', url: 'https://www.youtube.com/watch?v=a' });
  expect(shapesOf(editor, 'text')).toHaveLength(1);
});

test('people select all that they have drawn, and not the sheet with its legend', async () => {
  const { editor } = await openSketch();
  draw(editor, 300, 200);
  draw(editor, 600, 200);
  // Starts from an empty selection, so the two squares found below were selected by the menu.
  editor.selectNone();
  await page.getByTestId('main-menu.button').click();
  await page.getByRole('menuitem', { name: 'Edit' }).click();
  await page.getByRole('menuitem', { name: 'Select all' }).click();
  expect(editor.getSelectedShapes().map(({ type }) => type)).toEqual(['geo', 'geo']);
});

test('undo takes back a sheet’s new size by itself, and the view goes with it', async () => {
  const { editor } = await openSketch();
  draw(editor, 300, 200);
  // A function, so that the limits are read afresh at each check.
  const limits = () => editor.getCameraOptions().constraints?.bounds;
  await page.getByTestId('grid-settings.button').click();
  await page.getByRole('textbox', { name: 'Width, px' }).fill('500px');
  await page.getByRole('button', { name: 'Save', exact: true }).click();
  // 500 rounds up to 32 * 16 = 512, and the unit typed after the number does no harm. The height
  // stays.
  expect(limits()).toMatchObject({ w: 512, h: 1088 });
  editor.undo();
  await nextFrames();
  expect(limits()).toMatchObject({ w: 1920, h: 1088 });
  // The square was drawn before the resize and is still there, so one undo took back the size
  // alone.
  expect(shapesOf(editor, 'geo')).toHaveLength(1);
});

test('a locked shape makes no group with another', async () => {
  const { editor } = await openSketch();
  draw(editor, 300, 200);
  draw(editor, 600, 200);
  const shapes = shapesOf(editor, 'geo');
  editor.setSelectedShapes(shapes);
  const group = page.getByTestId('toolbar.group');
  // Checked while both are unlocked, to show that the lock is what disables the button later.
  await expect.element(group).toBeEnabled();
  editor.toggleLock(shapes.slice(1));
  // Selects both again, so that the result doesn't depend on what locking did to the selection.
  editor.setSelectedShapes(shapes);
  await expect.element(group).toBeDisabled();
});
