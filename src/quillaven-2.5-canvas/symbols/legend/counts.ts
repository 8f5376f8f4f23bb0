import { type Editor, isPageId, type TLAssetId, type TLPageId, type TLShape } from 'tldraw';
import { type LegendPage, legendAtom, type SketchLegend } from '../../state';

/** The symbol that an image shows, when it is one. */
interface Icon {
  iconId: string;
  assetId: TLAssetId;
}

function iconOf({ type, meta }: TLShape): Icon | undefined {
  return type === 'image' && meta.iconId ? (meta as unknown as Icon) : undefined;
}

function countIcon(legend: SketchLegend, page: TLPageId, { iconId, assetId }: Icon): SketchLegend {
  const icons = legend.page[page]?.icons ?? {};
  const entry = icons[iconId] ?? { count: 0, assetId, label: iconId.replace('.svg', '') };
  const counted = { ...icons, [iconId]: { ...entry, count: entry.count + 1 } };
  return { ...legend, page: { ...legend.page, [page]: { icons: counted } } };
}

function uncountIcon(legend: SketchLegend, page: TLPageId, { iconId }: Icon): SketchLegend {
  const icons = legend.page[page]?.icons;
  const entry = icons?.[iconId];
  if (!entry) return legend;
  const { [iconId]: _, ...others } = icons;
  const counted =
    entry.count > 1 ? { ...icons, [iconId]: { ...entry, count: entry.count - 1 } } : others;
  return { ...legend, page: { ...legend.page, [page]: { icons: counted } } };
}

/** Counts the symbols on each page as they come, go and change pages, by undo and redo too. */
export function countIcons(editor: Editor): void {
  const { sideEffects } = editor;
  const pageOf = ({ parentId }: TLShape): TLPageId | undefined =>
    isPageId(parentId) ? parentId : editor.getAncestorPageId(parentId);
  const change = (by: typeof countIcon, page: TLPageId | undefined, shape: TLShape): void => {
    const icon = iconOf(shape);
    if (icon && page) legendAtom.update((legend) => by(legend, page, icon));
  };

  sideEffects.registerAfterCreateHandler('shape', (shape) => {
    change(countIcon, pageOf(shape), shape);
  });

  // Once a shape is gone, what it lay in may be gone as well.
  const pages = new Map<TLShape['id'], TLPageId | undefined>();
  sideEffects.registerBeforeDeleteHandler('shape', (shape) => {
    if (iconOf(shape)) pages.set(shape.id, pageOf(shape));
  });
  sideEffects.registerAfterDeleteHandler('shape', (shape) => {
    change(uncountIcon, pages.get(shape.id), shape);
    pages.delete(shape.id);
  });

  // Shapes that move to another page keep their ids, so that they seem to change only.
  sideEffects.registerAfterChangeHandler('shape', (before, after) => {
    if (before.parentId === after.parentId) return;
    const [from, to] = [pageOf(before), pageOf(after)];
    if (from === to) return;
    const inside = [...editor.getShapeAndDescendantIds([after.id])];
    for (const shape of inside.map((id) => editor.getShape(id))) {
      if (!shape) continue;
      change(uncountIcon, from, shape);
      change(countIcon, to, shape);
    }
  });

  sideEffects.registerAfterDeleteHandler('page', ({ id }) => {
    legendAtom.update(({ page: { [id]: _, ...page }, version }) => ({ page, version }));
  });
}

const none: LegendPage = { icons: {} };

/** The symbols on the page that holds this shape. */
export function iconsBeside(editor: Editor, shape: TLShape): LegendPage {
  const page = editor.getAncestorPageId(shape);
  return (page && legendAtom.get().page[page]) ?? none;
}
