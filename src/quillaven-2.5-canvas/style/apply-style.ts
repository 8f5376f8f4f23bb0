import { computed, type StyleProp } from 'tldraw';
import { editorAtom } from '../state';

/** Gives a style to what is selected, and to what will be drawn next. */
export function applyStyle<Value>(style: StyleProp<Value>, value: Value): void {
  const editor = editorAtom.get();
  editor?.run(() => {
    if (editor.isIn('select')) editor.setStyleForSelectedShapes(style, value);
    editor.setStyleForNextShapes(style, value);
    editor.updateInstanceState({ isChangingStyle: true });
  });
}

/** The tool that people have in hand, and what it is doing. */
export const selectedToolState = computed('selected tool state', () => {
  const tool = editorAtom.get()?.getCurrentTool();
  return { toolId: tool?.id ?? '', stateId: tool?.getCurrent()?.id ?? '' };
});
