/*
 * Tests the sketch of a form's field in a real page: drawing, text, icons, layers, undo, pictures,
 * saving and leaving. `openField` shows a form with one canvas field and opens its sketch, and
 * `draw` sends mouse events to the canvas. Most results are read from the pixels of the layers.
 * The variables `field`, `page` and `popup` are shared, so a test must open a field before it uses
 * the helpers that tap.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { resources } from '../../api/db/resources/resources';
import { dataFiles, exists, writeFile } from '../../api/file-tree/data-files';
import { nextFrame } from '../../classic-sketch/pictures';
import '../../form';
import { openForm } from '../../form/open-form';
import type { FormElement } from '../../form/types';
import { myNS, quillavenState } from '../../namespace';
import { find, openPopups } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { fileChooser } from '../../platform/file-chooser';
import { freshDevice } from '../../testing/device';
import { answersTo, element, section, showForm } from '../../testing/open-form';
import { canvasAdvancedPage as sketch } from './canvasAdvancedPage';

freshDevice();

const FOLDER = '1700000000123';
/**
 * A file is written for the pump but not for the second icon, which therefore has nothing to show.
 * The markup in the first title must be treated as plain text.
 */
const icons = [
  { file: 'pump.png', title: '<b>Pump</b>', hint: 'Lifts water' },
  { file: 'gone.png', title: 'Gone', hint: '' },
];
/**
 * 512 pixels in 32 columns make cells of 16 pixels.
 */
const settings = { width: 512, height: 512, gridCol: 32, gridRow: 32, displayGrid: true };
let field: FormElement;
let page: HTMLElement;
let popup: HTMLElement;

/**
 * A square of 20 by 20 pixels in one colour, so that a single pixel tells which picture was drawn.
 */
async function picture(colour: string, type = 'image/png'): Promise<File> {
  const canvas = new OffscreenCanvas(20, 20);
  const context = canvas.getContext('2d') as OffscreenCanvasRenderingContext2D;
  context.fillStyle = colour;
  context.fillRect(0, 0, 20, 20);
  return new File([await canvas.convertToBlob({ type })], 'picture', { type });
}

/**
 * `opened` turns true before the layers are there, so `loaded` is awaited as well. `popup` is set
 * anew because each opening makes another one.
 */
async function openSketch(): Promise<void> {
  find(page, '.formCanvas-advanced').click();
  await expect.poll(() => sketch.opened).toBe(true);
  await sketch.canvas?.loaded;
  popup = sketch.modalView?.element as HTMLElement;
}

/**
 * `content` comes last and so overrides the settings. The folder has to be set before the sketch
 * opens, as the sketch reads it when it loads a stored drawing.
 */
async function openField(content: object = {}): Promise<void> {
  field = element('formCanvas', { question: 'Plan', icons, ...settings, ...content });
  page = await showForm([section([field])], answersTo(field, { 0: {} }));
  Object.assign(openForm, { storeID: FOLDER, formGUID: crypto.randomUUID() });
  await openSketch();
}

beforeEach(async () => {
  Object.assign(window, { canvasAdvancedPage: sketch });
  Object.assign(myNS.session, { companyID: 3, userID: 7 });
  // Offline, the sketch doesn't download icons and uses the file written below.
  quillavenState.offlineMode = true;
  vi.spyOn(openForm, 'save').mockImplementation(() => {});
  vi.spyOn(dialogs, 'alert').mockResolvedValue();
  await writeFile('forms/data/', 'pump.png', await picture('#0000ff'));
});
afterEach(() => {
  // Closing the popup makes the sketch clean up after itself, so the next test starts with it
  // closed.
  for (const each of openPopups()) each.close();
  openForm.jobID = 0;
  vi.restoreAllMocks();
});

const tap = (selector: string): void => find(popup, selector).click();
const tool = (name: string): void => tap(`[quillaven-tool="${name}"]`);
const toast = (): string | null | undefined => document.querySelector('.toast')?.textContent;

/**
 * Points are counted from the top left corner of the canvas, while mouse events need places in the
 * window, hence the offset. The first point presses, the later ones move and the last one
 * releases. A single point is a press and a release without a move.
 */
async function draw(...points: [number, number][]): Promise<void> {
  const { renderCanvas } = sketch.canvas ?? {};
  const { left = 0, top = 0 } = renderCanvas?.getBoundingClientRect() ?? {};
  const send = (type: string, [x, y]: [number, number] = [0, 0]): void => {
    const place = { clientX: left + x, clientY: top + y, bubbles: true };
    renderCanvas?.dispatchEvent(new MouseEvent(type, place));
  };
  send('mousedown', points[0]);
  for (const point of points.slice(1)) send('mousemove', point);
  send('mouseup', points.at(-1));
  // Waits for a frame, so that the pixels can be read afterwards.
  await nextFrame();
}

type Sheet = 'background' | 'grid' | 'content' | 'textLayer' | 'legendLayer';

/** Whether there is anything within a square of the layer. */
function isDrawn(sheet: Sheet, x: number, y: number, size = 30): boolean {
  // An untouched pixel is 0 in all four channels, so anything above 0 means that something was
  // drawn. A layer that isn't there counts as empty.
  const pixels = sketch[sheet]?.context.getImageData(x, y, size, size).data ?? [];
  return pixels.some((value) => value > 0);
}

/**
 * Red, green, blue and alpha of one pixel, or an empty list without the layer.
 */
const colourAt = (sheet: Sheet, x: number, y: number): number[] => [
  ...(sketch[sheet]?.context.getImageData(x, y, 1, 1).data ?? []),
];

test('each tool draws on its layer, and the sketch comes back into the form', async () => {
  await openField();
  expect(sketch.layers?.map(({ title }) => title)).toEqual([
    'background',
    'grid',
    'content',
    'text',
    'legends',
  ]);
  expect([colourAt('background', 9, 9), isDrawn('grid', 10, 10)]).toEqual([
    [255, 255, 255, 255],
    true,
  ]);
  tool('pencil');
  tap('[aria-label="Colour #ED1C24"]');
  await draw([40, 40], [90, 40]);
  tool('write');
  // This touch gives the hidden field the focus. Typing is then imitated by setting its value and
  // sending `input`.
  await draw([40, 150]);
  const typing = find<HTMLInputElement>(popup, '#hiddenText');
  expect(document.activeElement).toBe(typing);
  typing.value = 'Tap';
  typing.dispatchEvent(new Event('input'));
  // Touching elsewhere ends the first text: it is on the text layer, not among the content, and
  // the field is empty for the next one.
  await draw([40, 250]);
  expect([isDrawn('content', 40, 20), isDrawn('textLayer', 32, 100)]).toEqual([true, true]);
  expect([isDrawn('content', 32, 100), typing.value]).toEqual([false, '']);
  // The text was the last step, so one undo removes it and leaves the pencil line.
  tap('#buttonUndo');
  expect([isDrawn('content', 40, 20), isDrawn('textLayer', 32, 100)]).toEqual([true, false]);
  tap('#buttonRedo');

  tap('.panel-open');
  // The panel lies outside the popup, so its button is sought in the whole document.
  find(document, '.panel-in .canvas-save').click();
  await expect.poll(() => vi.mocked(dialogs.alert).mock.calls).toEqual([['Saved.', 'Canvas']]);
  expect(openForm.save).toHaveBeenCalledOnce();
  const { data } = openForm.getValue(field.id, 0) as { data: { layers: { key: string }[] } };
  // Each layer named in the answer must have a file of its own in the form's folder.
  for (const { key } of data.layers) {
    expect(await exists(FOLDER, `${field.id}.0.0.${key}.base64.png`)).toBeDefined();
  }
  // 1 stands for "Yes", 2 for "No" and 0 for neither. "No" to saving followed by 0 keeps the
  // sketch open, and "No" followed by "Yes" closes it.
  const confirm = vi.spyOn(dialogs, 'confirm').mockResolvedValueOnce(2).mockResolvedValueOnce(0);
  await sketch.exit();
  expect(sketch.opened).toBe(true);
  confirm.mockResolvedValueOnce(2).mockResolvedValueOnce(1);
  await sketch.exit();
  expect([sketch.opened, sketch.modalView, sketch.canvas]).toEqual([false, null, null]);
  expect(popup.isConnected).toBe(false);

  // Both layers must come back from what was saved. Nothing has changed since, so leaving asks
  // nothing and the count stays at the four questions from before.
  await openSketch();
  expect([isDrawn('content', 40, 20), isDrawn('textLayer', 32, 100)]).toEqual([true, true]);
  await sketch.exit();
  expect([sketch.opened, confirm.mock.calls.length]).toEqual([false, 4]);
});

test('a drawing that can’t be saved stays open, and the answer as it was', async () => {
  await openField();
  tool('line');
  await draw([40, 40], [90, 40]);
  vi.spyOn(dataFiles, 'write').mockRejectedValue(new Error('broken'));
  vi.spyOn(dialogs, 'confirm').mockResolvedValue(1);
  await sketch.exit();
  // `exit` starts the save without waiting for it, so the alert has to be polled for.
  await expect.poll(() => vi.mocked(dialogs.alert).mock.calls.length).toBe(1);
  expect(vi.mocked(dialogs.alert).mock.calls[0]?.[0]).toContain('Unable to save');
  // The sketch is still open, and the field's answer is as empty as before.
  expect([sketch.opened, openForm.getValue(field.id, 0)]).toEqual([true, { data: {} }]);
});

test('icons are stamped, counted and wiped out again', async () => {
  await openField();
  // The two are the eraser and the pump. The icon without a file is left out.
  await expect.poll(() => popup.querySelectorAll('.quillaven-legend-sel').length).toBe(2);
  tool('stamp');
  expect(find(popup, '#canvas_tools').hidden).toBe(true);
  // Taps again until the message appears, because the icons answer to taps only after they have
  // all loaded.
  await expect
    .poll(() => {
      tap('img.quillaven-legend-sel');
      return toast();
    })
    .toBe('Legend: Lifts water');
  await draw([100, 100], [110, 110]);
  // The stamp is counted under the corner of its cell, 96 being 6 times 16, and then under the
  // icon's title, markup included.
  expect(sketch.canvas?.legends.legendCount).toEqual({ '96,96': { '<b>Pump</b>': 1 } });
  expect(colourAt('legendLayer', 96, 96)).toEqual([0, 0, 255, 255]);
  tap('.canvas-legend-eraser');
  // The legend eraser works while the mouse moves with the button down, so a second point is
  // needed.
  await draw([90, 90], [100, 100]);
  expect(sketch.canvas?.legends.legendCount).toEqual({});
  expect(isDrawn('legendLayer', 80, 80)).toBe(false);
  tap('.quillaven-legend-back');
  expect(find(popup, '#canvas_tools').hidden).toBe(false);
});

test('the dialog hides and clears layers; the legend’s counts go with it and come back', async () => {
  await openField();
  // This layer comes after the five that the sketch makes, hence its sixth place below. Its title
  // must appear as text, not as italics.
  sketch.canvas?.newLayer('<i>old</i>');
  sketch.canvas?.legends.add('pump', 32, 32);
  // Opens the dialog anew and reads the rows of the topmost popup.
  const layers = (): HTMLElement[] => {
    tap('.canvas-layer');
    return [...(openPopups().at(-1)?.element.querySelectorAll<HTMLElement>('.layer-row') ?? [])];
  };
  const [background] = layers() as [HTMLElement];
  find(background, '.layer-visibility').click();
  expect(sketch.background?.visible).toBe(false);
  openPopups().at(-1)?.close();
  const [, , , , legends, old] = layers() as HTMLElement[];
  expect(old?.textContent?.trim()).toBe('<i>old</i>');
  // Refusing the question keeps the counts and agreeing empties them. Undo must bring back the
  // counts along with the layer.
  const confirm = vi.spyOn(window, 'confirm').mockReturnValue(false);
  legends && find(legends, '.layer-clear').click();
  expect(sketch.canvas?.legends.legendCount).toEqual({ '32,32': { pump: 1 } });
  confirm.mockReturnValue(true);
  legends && find(legends, '.layer-clear').click();
  expect(sketch.canvas?.legends.legendCount).toEqual({});
  sketch.canvas?.undo();
  expect(sketch.canvas?.legends.legendCount).toEqual({ '32,32': { pump: 1 } });
});

test('thickness, dashes and snap are those that people have set', async () => {
  await openField();
  const { canvas } = sketch;
  const box = find<HTMLInputElement>(popup, '.formSlider-canvas-input');
  // 99 is beyond the limit, and the line gets the greatest width, 32.
  box.value = '99';
  box.dispatchEvent(new Event('change', { bubbles: true }));
  expect(canvas?.renderCtx.lineWidth).toBe(32);
  tap('[data-dash="dashed"]');
  expect(canvas?.renderCtx.getLineDash()).toEqual([10, 10]);
  expect(popup.querySelectorAll('.brush-style.color-green')).toHaveLength(1);
  // The second colour must release the first, so just one button stays pressed.
  for (const place of [2, 4]) tap(`.quillaven-grid-colour:nth-of-type(${place})`);
  expect(popup.querySelectorAll('.quillaven-grid-colour[aria-pressed="true"]')).toHaveLength(1);
  // One button switches snapping off and the other switches it on again, so both work on the same
  // setting.
  tap('.canvas-snap');
  expect([canvas?.inSnap, toast()]).toEqual([false, 'Snap mode inactive.']);
  tap('#snap-grid');
  expect([canvas?.inSnap, toast()]).toEqual([true, 'Snap mode active.']);
});

test('lines snap to the grid that people see, on a sheet of any shape', async () => {
  await openField({ width: 600, height: 420, gridCol: 12, gridRow: 6 });
  tool('line');
  // The grid has a line every 50 pixels across and every 70 down.
  await draw([104, 75], [215, 150]);
  const { x1, y1, x2, y2 } = sketch.canvas?.mouse ?? {};
  expect([x1, y1, x2, y2]).toEqual([100, 70, 200, 140]);
  // Both points lie on a line of the grid, at 200 across and 140 down, so neither may be
  // transparent.
  expect(
    [colourAt('grid', 200, 30), colourAt('grid', 30, 140)].map(([, , , alpha]) => alpha),
  ).not.toContain(0);
});

test('undo takes back a photo among lines in its turn', async () => {
  await openField();
  tool('line');
  await draw([64, 64], [128, 64]);
  vi.spyOn(fileChooser, 'open').mockResolvedValue([await picture('#ff0000')]);
  tap('.canvas-import');
  find(document, '[data-from="library"]').click();
  // The white background has 255 in the green channel and the red photo has 0, so green tells them
  // apart.
  const hasPhoto = (): boolean => colourAt('background', 200, 200)[1] === 0;
  await expect.poll(hasPhoto).toBe(true);
  await draw([64, 160], [128, 160]);

  // First line, photo and second line, in the order in which they were made. The photo is on
  // another layer than the lines, yet must share their order of undoing.
  const shown = (): boolean[] => [
    isDrawn('content', 80, 50),
    hasPhoto(),
    isDrawn('content', 80, 150),
  ];
  const seen = [shown()];
  for (const button of ['Undo', 'Undo', 'Undo', 'Redo', 'Redo', 'Redo']) {
    tap(`#button${button}`);
    seen.push(shown());
  }
  const steps = [
    [false, false, false],
    [true, false, false],
    [true, true, false],
    [true, true, true],
  ];
  // Seven states: all three things, then one fewer after each undo down to none, then one more
  // after each redo. The state with none stands once, which is why `slice(1)` drops it from the
  // way up.
  expect(seen).toEqual([...steps.toReversed(), ...steps.slice(1)]);
});

test('a photo on an empty sheet can be taken back, the field’s own picture can’t', async () => {
  await resources.update.promise({ id: 11, file: 'plan.png', jobID: 0, name: 'Plan' });
  await resources.setDownloaded.promise(11, true);
  await writeFile('r3/', 'plan.png', await picture('#00ff00'));
  vi.spyOn(dialogs, 'confirm').mockResolvedValueOnce(2).mockResolvedValueOnce(1);
  await openField({ resourceEntry: 11 });
  await expect.poll(() => colourAt('background', 200, 200)).toEqual([0, 255, 0, 255]);
  // The field's own picture is no step of the person drawing, so there is nothing to undo.
  expect(find<HTMLButtonElement>(popup, '#buttonUndo').disabled).toBe(true);
  await sketch.exit();

  await openField();
  vi.spyOn(fileChooser, 'open').mockResolvedValue([await picture('#ff0000')]);
  tap('.canvas-import');
  find(document, '[data-from="camera"]').click();
  await expect.poll(() => colourAt('background', 200, 200)[1]).toBe(0);
  // Undoing the photo gives back the white sheet, not a transparent one.
  tap('#buttonUndo');
  expect(colourAt('background', 200, 200)).toEqual([255, 255, 255, 255]);
});

test('a tool that is chosen before the layers are there draws where it should', async () => {
  await openField();
  // Saved first, so that the next opening has to load its layers from files and there is a moment
  // without them.
  sketch.save();
  await expect.poll(() => vi.mocked(dialogs.alert).mock.calls.length).toBe(1);
  await sketch.exit();
  find(page, '.formCanvas-advanced').click();
  await expect.poll(() => sketch.opened).toBe(true);
  popup = sketch.modalView?.element as HTMLElement;
  // Chosen before `loaded` is awaited. The text eraser must still end up on the text layer once
  // that exists.
  tool('eraser-text');
  await sketch.canvas?.loaded;
  expect(sketch.canvas?.activeLayer).toBe(sketch.textLayer);
});

test('a second tap on “Draw” opens the same drawing', async () => {
  await openField();
  sketch.save();
  await expect.poll(() => vi.mocked(dialogs.alert).mock.calls.length).toBe(1);
  const keys = (): string[] | undefined => sketch.canvas?.layers.map(({ index }) => index);
  const before = keys();
  await sketch.exit();
  const open = vi.spyOn(sketch, 'open');
  const draw = find(page, '.formCanvas-advanced');
  // Runs the handler twice without waiting in between, as two quick taps would.
  for (const _tap of [1, 2]) openForm.events.formCanvas?.advanced?.exec(draw);
  await expect.poll(() => open.mock.calls.length).toBe(2);
  await sketch.canvas?.loaded;
  // The same keys mean that the second opening took up the stored layers and didn't start a new
  // drawing.
  expect(keys()).toEqual(before);
});

test('a stored drawing without a background gets one beneath the others', async () => {
  await openField();
  const layers = [{ key: 'layer_1', name: 'content' }];
  await sketch.exit();
  // The stored answer is replaced while the sketch is closed, so that the next opening reads this
  // single layer.
  openForm.storeData[field.id] = answersTo(field, { 0: { data: { layers } } })[field.id] ?? {};
  await openSketch();
  const titles = sketch.canvas?.layers.map((layer) => sketch.canvas?.titleOf(layer));
  expect(titles).toEqual(['background', 'grid', 'content', 'text', 'legends']);
  // The canvases are stacked in the order of the page, so the background has to be the first child
  // or it would cover the rest.
  expect(sketch.canvas?.container.firstElementChild).toBe(sketch.background?.canvas);
});

test('pictures come from the field, from the job and from the phone', async () => {
  // The first picture belongs to no job and is the field's own. The second belongs to job 88.
  for (const [id, file, jobID] of [
    [11, 'plan.png', 0],
    [12, 'site.png', 88],
  ]) {
    await resources.update.promise({ id, file, jobID, name: file });
    await resources.setDownloaded.promise(Number(id), true);
  }
  await writeFile('r3/', 'plan.png', await picture('#00ff00'));
  await writeFile('r3/', 'site.png', await picture('#ff0000'));

  await openField({ resourceEntry: 11 });
  await expect.poll(() => colourAt('background', 200, 200)).toEqual([0, 255, 0, 255]);
  vi.spyOn(dialogs, 'confirm').mockResolvedValueOnce(1).mockResolvedValueOnce(0);
  openPopups().at(-1)?.close();

  openForm.jobID = 88;
  await openSketch();
  // The field's picture is drawn first and the job's is offered afterwards, so the sheet goes from
  // green to red.
  await expect.poll(() => colourAt('background', 200, 200)).toEqual([255, 0, 0, 255]);
  expect(dialogs.confirm).toHaveBeenCalledWith(
    'There are attachments available for this Job, would you like to import?',
    'Import',
    'Yes,No',
  );

  const photo = await picture('#0000ff', 'image/jpeg');
  // The first try brings no file and must do no harm to the second.
  vi.spyOn(fileChooser, 'open').mockResolvedValueOnce([]).mockResolvedValueOnce([photo]);
  for (const _try of ['none taken', 'one taken']) {
    tap('.canvas-import');
    find(document, '[value="stretch"]').click();
    find(document, '[data-from="camera"]').click();
  }
  // JPEG doesn't keep colours exactly, so blue is compared with a limit and not with 255. The red
  // picture from before has hardly any.
  await expect.poll(() => colourAt('background', 1, 500)[2]).toBeGreaterThan(250);
});

test('a sketch that opened while people were leaving the form goes with it', async () => {
  await openField();
  // Clearing the form ends its signal, which closes the popup and with it the sketch.
  openForm.clear();
  await expect.poll(() => [sketch.opened, openPopups()]).toEqual([false, []]);
});
