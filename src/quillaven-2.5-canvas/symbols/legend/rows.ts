import {
  createShapeId,
  type Editor,
  isEqual,
  react,
  type TLShape,
  type TLShapeId,
  type TLShapePartial,
  toRichText,
  unsafe__withoutCapture,
} from 'tldraw';
import { sheetOf } from '../../sheet/grid-shape';
import type { LegendEntry, LegendPage } from '../../state';
import { iconsBeside } from './counts';
import type { LegendShape } from './legend-shape';

/** Free space around and between the rows, and between the legend and the sheet's corner. */
const GAP = 10;
const PICTURE = 30;
const LABEL_LEFT = 50;
/** Labels and counts are drawn smaller than the kit's smallest text. */
const SCALE = 0.6;
const MIN_HEIGHT = 50;

/** Names that stay the same, so that a row is found again in a stored drawing. */
const partOf = (legend: LegendShape, icon: string, part = ''): TLShapeId =>
  createShapeId(`${legend.id}-${icon}${part}`);

/** A symbol's picture, its name, and how often the page has it, in a circle. */
function rowShapes(
  legend: LegendShape,
  icon: string,
  { assetId, label, count }: LegendEntry,
): TLShapePartial[] {
  const inner = 1.4 * (legend.props.w - 40) - GAP;
  const text = { color: 'black', size: 's', font: 'sans', scale: SCALE, autoSize: false };
  const circle = partOf(legend, icon, '-count-container');
  return [
    {
      id: partOf(legend, icon, '-image'),
      type: 'image',
      parentId: legend.id,
      x: GAP,
      props: { assetId, w: PICTURE, h: PICTURE },
    },
    {
      id: partOf(legend, icon),
      type: 'text',
      parentId: legend.id,
      x: LABEL_LEFT,
      props: { ...text, textAlign: 'start', w: inner - 40, richText: toRichText(label) },
    },
    {
      id: circle,
      type: 'geo',
      parentId: legend.id,
      x: LABEL_LEFT + SCALE * inner,
      props: {
        geo: 'ellipse',
        w: 24,
        h: 24,
        scale: SCALE,
        color: 'black',
        size: 'm',
        dash: 'solid',
        fill: 'none',
      },
    },
    {
      id: partOf(legend, icon, '-count'),
      type: 'text',
      parentId: circle,
      x: 0,
      y: 4,
      props: { ...text, textAlign: 'middle', w: 40, richText: toRichText(`${count}`) },
    },
  ];
}

/** Writes only what differs, so that a stored drawing stays as it is when people look at it. */
function put(editor: Editor, { props = {}, ...shape }: TLShapePartial, y: number): void {
  const before = editor.getShape(shape.id);
  if (!before) {
    editor.createShape({ y, ...shape, props });
    return;
  }
  const old: object = before.props;
  const changed = Object.entries(props).filter(
    ([name, value]) => !isEqual(value, old[name as keyof typeof old]),
  );
  editor.updateShape({
    ...shape,
    props: changed.length > 0 ? Object.fromEntries(changed) : undefined,
  });
}

/** Keeps the rows of every legend as its page's symbols are, on pages out of sight too. */
export function followLegends(editor: Editor): void {
  const legends = editor.store.query.records('shape', () => ({ type: { eq: 'legend' } }));
  const laidOut = new Map<TLShapeId, { legend: TLShape; page: LegendPage }>();
  const follow = (): void => {
    for (const legend of legends.get()) {
      const page = iconsBeside(editor, legend);
      const last = laidOut.get(legend.id);
      if (last?.legend === legend && last.page === page) continue;
      laidOut.set(legend.id, { legend, page });
      unsafe__withoutCapture(() => {
        // Nobody undoes what follows from the symbols.
        const options = { history: 'ignore', ignoreShapeLock: true } as const;
        editor.run(() => layOut(editor, legend as LegendShape, page.icons), options);
      });
    }
  };
  editor.disposables.add(
    react('legends', follow, { scheduleEffect: (run) => queueMicrotask(run) }),
  );
}

function layOut(editor: Editor, legend: LegendShape, icons: LegendPage['icons']): void {
  const heightOf = (id: TLShapeId): number => editor.getShapeGeometry(id).bounds.h;
  const left = editor.getShapeAndDescendantIds([legend.id]);
  left.delete(legend.id);

  let y = GAP;
  for (const [icon, entry] of Object.entries(icons)) {
    const shapes = rowShapes(legend, icon, entry);
    for (const shape of shapes) {
      put(editor, shape, y);
      left.delete(shape.id);
    }
    // The lower of picture and label stands halfway up the other; the count stays at the top.
    const height = Math.max(...shapes.slice(0, 2).map(({ id }) => heightOf(id)));
    for (const { id, type } of shapes.slice(0, 2)) {
      editor.updateShape({ id, type, y: y + (height - heightOf(id)) / 2 });
    }
    const circle = partOf(legend, icon, '-count-container');
    editor.updateShape({ id: circle, type: 'geo', y });
    y += height + GAP;
  }
  editor.deleteShapes([...left]);

  const h = Math.max(MIN_HEIGHT, y);
  if (h === legend.props.h) return;
  const sheet = sheetOf(editor, editor.getAncestorPageId(legend));
  editor.updateShape({
    id: legend.id,
    type: 'legend',
    props: { h },
    ...(sheet && { x: sheet.props.w - legend.props.w - GAP, y: sheet.props.h - h - GAP }),
  });
}
