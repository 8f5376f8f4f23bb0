/*
 * Copies shapes so that walls, doors and arrows stay consistent. Duplicating first gives every
 * shape involved a new id, then reads the copies while bindings to outside shapes are lifted,
 * creates shapes before bindings, and last calls the hooks that let a copy settle in. Pasting is
 * left to the editor's own method, which is wrapped so that new proxies are afterwards paired with
 * a decoration on a wall. In both paths the work is done inside one editor run.
 */
import {
  createBindingId,
  createShapeId,
  type Editor,
  getIndexBetween,
  reverseRecordsDiff,
  type TLBinding,
  type TLShape,
  type TLShapeId,
  Vec,
  type VecLike,
} from 'tldraw';
import { addCopyOfDecoration, isProxy, type ProxyShape, setDecoration } from './decorations';
import { hooksOf } from './shape-hooks';
import { isWall } from './wall';

/**
 * Leads from an original's id to its copy's.
 */
type Ids = Map<TLShapeId, TLShapeId>;

/** Duplicates shapes as the kit does, and lets their utils have a say. */
export function duplicateShapesWithHooks(
  this: Editor,
  shapes: (TLShapeId | TLShape)[],
  offset?: VecLike,
): Editor {
  this.run(() => {
    // Comparing with false drops locked shapes and also ids that no longer exist, for which
    // isLocked is undefined.
    const given = shapes
      .map((shape) => (typeof shape === 'string' ? shape : shape.id))
      .filter((id) => this.getShape(id)?.isLocked === false);
    if (!given.length) return;
    const originals = [...this.getShapeAndDescendantIds(given)];
    // The map is complete before anything is copied, because copies look up their parents,
    // bindings and hooks through it.
    const ids: Ids = new Map(originals.map((id) => [id, createShapeId()]));
    const { copies, bindings } = withoutOutsideBindings(this, ids, () => ({
      copies: originals.reverse().flatMap((id) => copyOf(this, id, ids)),
      bindings: bindingsAmong(this, ids),
    }));
    // Only the shapes asked for are shifted. Descendants that were merely taken along move with
    // their parent.
    const moved = new Set(given);
    for (const { copy, original } of copies) {
      copy.index = indexAbove(this, original);
      if (!offset || !moved.has(original.id)) continue;
      // The offset is given in page space but x and y are in the parent's. Under a parent turned
      // by 90 degrees, an offset of (10, 0) becomes (0, -10).
      const way = Vec.From(offset).rot(-this.getShapeParentTransform(original).rotation());
      copy.x += way.x;
      copy.y += way.y;
    }

    const { maxShapesPerPage } = this.options;
    // Checked before anything is created, so the copies arrive together or not at all. Descendants
    // count too.
    if (copies.length + this.getCurrentPageShapeIds().size > maxShapesPerPage) {
      const { name, id: pageId } = this.getCurrentPage();
      this.emit('max-shapes', { name, pageId, count: maxShapesPerPage });
      return;
    }
    this.createShapes(copies.map(({ copy }) => copy));
    // Bindings need both their ends in the store, so they follow the shapes.
    this.createBindings(bindings);
    this.setSelectedShapes(given.flatMap((id) => ids.get(id) ?? []));
    if (offset) showSelection(this);
    // Runs last, when all copies, bindings and the selection are in place, because a hook may
    // rearrange them, as when a copied wall joins the one on its page.
    for (const { copy } of copies) hooksOf(this, copy).onDuplicateComplete?.(copy, ids);
  });
  return this;
}

function copyOf(editor: Editor, id: TLShapeId, ids: Ids): { copy: TLShape; original: TLShape }[] {
  const original = editor.getShape(id);
  if (!original) return [];
  // The util may return an altered record; without a hook the original serves as it is.
  const record = hooksOf(editor, original).onDuplicate?.(original, ids) ?? original;
  // The new object can be changed freely by the caller. Id and parent are set after the spread, so
  // a hook can't override them. A shape whose parent isn't copied stays under the same parent.
  const copy = {
    ...record,
    id: ids.get(id) as TLShapeId,
    parentId: ids.get(original.parentId as TLShapeId) ?? original.parentId,
  };
  return [{ copy, original }];
}

/**
 * A binding between two shapes in the map is found from both ends; the Set keeps it once.
 */
const bindingsOf = (editor: Editor, ids: Ids): TLBinding[] => [
  ...new Set([...ids.keys()].flatMap((id) => editor.getBindingsInvolvingShape(id))),
];

const bindingsAmong = (editor: Editor, ids: Ids): TLBinding[] =>
  bindingsOf(editor, ids).flatMap((binding) => {
    const [fromId, toId] = [ids.get(binding.fromId), ids.get(binding.toId)];
    // A binding with one end outside the map is not copied.
    return fromId && toId ? [{ ...binding, id: createBindingId(), fromId, toId }] : [];
  });

/** Reads the shapes as they look without their bindings to other shapes. The drawing stays as it is. */
function withoutOutsideBindings<T>(editor: Editor, ids: Ids, read: () => T): T {
  let result!: T;
  editor.run(
    () => {
      // The changes are recorded so that they can be undone exactly. What read returns must be
      // finished when it returns, since the bindings come back right after.
      const changes = editor.store.extractingChanges(() => {
        const outside = bindingsOf(editor, ids).filter(
          ({ fromId, toId }) => !ids.has(fromId) || !ids.has(toId),
        );
        // isolateShapes lets a shape settle into its present look as it loses the binding, so a
        // copied arrow ends where the arrow is seen to end.
        editor.deleteBindings(outside, { isolateShapes: true });
        result = read();
      });
      // Restores the store without callbacks, which would otherwise react to the bindings' return;
      // ignoring history keeps the detour out of undo.
      editor.store.applyDiff(reverseRecordsDiff(changes), { runCallbacks: false });
    },
    { history: 'ignore' },
  );
  return result;
}

/**
 * Places the copy directly above its original and below the next sibling. For the topmost shape
 * there is no next one, and the index is simply higher.
 */
function indexAbove(editor: Editor, { id, parentId, index }: TLShape): TLShape['index'] {
  const siblings = editor.getSortedChildIdsForParent(parentId);
  const next = siblings[siblings.indexOf(id) + 1];
  return getIndexBetween(index, next && editor.getShape(next)?.index);
}

function showSelection(editor: Editor): void {
  const bounds = editor.getSelectionPageBounds();
  if (!bounds || editor.getViewportPageBounds().contains(bounds)) return;
  editor.centerOnPoint(bounds.center, {
    animation: { duration: editor.options.animationMediumMs },
  });
}

/**
 * Has pasted walls, and those of a duplicated page, name the proxies that came with them. The kit
 * gives every pasted shape a new id, and the walls don't hear of it.
 */
export function pairPastedDecorations(editor: Editor): void {
  const paste = editor.putContentOntoCurrentPage;
  editor.putContentOntoCurrentPage = (content, options) => {
    // A snapshot of the page, since pasted shapes can be told only by their ids being new.
    const before = new Set(editor.getCurrentPageShapeIds());
    editor.run(() => {
      paste.call(editor, content, options);
      for (const id of editor.getCurrentPageShapeIds()) {
        const shape = before.has(id) ? undefined : editor.getShape(id);
        if (isProxy(shape)) pairWithDecoration(editor, shape);
      }
    });
    return editor;
  };
}

function pairWithDecoration(editor: Editor, proxy: ProxyShape): void {
  const { targetShapeId, targetIndex, targetDecorationIndex } = proxy.props;
  const parent = editor.getShape(proxy.parentId as TLShapeId);
  // A proxy pasted with its wall has that wall as parent. One pasted alone falls back on the wall
  // it names.
  const wall = isWall(parent) ? parent : editor.getShape(targetShapeId as TLShapeId);
  const decoration = isWall(wall) && wall.props.decorations[targetIndex]?.[targetDecorationIndex];
  if (!decoration || editor.getAncestorPageId(wall) !== editor.getCurrentPageId()) {
    // A door can't stand without its wall.
    editor.deleteShape(proxy.id);
    return;
  }
  if (parent !== wall) editor.reparentShapes([proxy.id], wall.id);
  editor.updateShape<ProxyShape>({
    id: proxy.id,
    type: proxy.type,
    props: { targetShapeId: wall.id },
  });
  // Tells the two cases apart. If the decoration's square is another child of this wall, the
  // decoration is taken and the pasted proxy gets a copy of it. If the wall was pasted too, the
  // decoration still names a square under the old wall, and only the name has to change.
  const owner = editor.getShape(decoration.metaShapeId);
  if (owner?.id !== proxy.id && owner?.parentId === wall.id) {
    addCopyOfDecoration(editor, proxy);
  } else {
    setDecoration(editor, wall.id, targetIndex, targetDecorationIndex, {
      ...decoration,
      metaShapeId: proxy.id,
    });
  }
}
