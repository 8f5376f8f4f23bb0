/** What the selection allows people to do. */
import { type Editor, getArrowBindings, type TLArrowShape, useEditor, useValue } from 'tldraw';

/**
 * Runs a rule reactively, so the component follows the editor state that the rule reads. Only the
 * editor is a dependency: a rule that used a prop or local value would go on with the old one.
 */
function useRule(name: string, rule: (editor: Editor) => boolean): boolean {
  const editor = useEditor();
  return useValue(name, () => rule(editor), [editor]);
}

/**
 * A shape inside a locked parent counts as locked too. Of three selected shapes with one locked,
 * this gives 2, which is still enough to align.
 */
const unlocked = (editor: Editor): number =>
  editor.getSelectedShapes().filter((shape) => !editor.isShapeOrAncestorLocked(shape)).length;

export const useCanFlip = (): boolean => useRule('can flip', (editor) => unlocked(editor) > 0);

export const useCanAlign = (): boolean =>
  useRule('can align', (editor) => editor.isIn('select') && unlocked(editor) > 1);

export const useCanArrange = (): boolean =>
  useRule('can arrange', (editor) => editor.isIn('select') && unlocked(editor) > 0);

/**
 * With select in hand this needs an unlocked shape. With hand or zoom it is false whatever is
 * selected, and with any other tool it is true even without a selection.
 */
export const useCanDuplicate = (): boolean =>
  useRule(
    'can duplicate',
    (editor) =>
      !['select', 'hand', 'zoom'].includes(editor.getCurrentToolId()) ||
      (editor.isIn('select') && unlocked(editor) > 0),
  );

/** An arrow goes into a group only together with the shapes that it is bound to. */
export const useCanGroup = (): boolean =>
  useRule('can group', (editor) => {
    // An end that is bound to nothing doesn't stand in the way. For an arrow from A to B,
    // selecting the arrow and A gives two unlocked shapes but no grouping; adding B allows it.
    const ids = new Set(editor.getSelectedShapeIds());
    const isWhole = (arrow: TLArrowShape): boolean => {
      const { start, end } = getArrowBindings(editor, arrow);
      return [start, end].every((binding) => !binding || ids.has(binding.toId));
    };
    const arrows = editor
      .getSelectedShapes()
      .filter((shape) => editor.isShapeOfType<TLArrowShape>(shape, 'arrow'));
    return unlocked(editor) > 1 && arrows.every(isWhole);
  });

export const useHoldsGroup = (): boolean =>
  useRule('holds a group', (editor) =>
    editor.getSelectedShapes().some(({ type }) => type === 'group'),
  );
