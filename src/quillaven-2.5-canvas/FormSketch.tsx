/*
 * Runs the tldraw editor with the sketch's own shapes, tools, actions and panels, and links it to
 * the callbacks of whoever shows it. Once the editor mounts, startEditor fills it with canvasData,
 * and the interface built from it goes to the ref and to onMount. Save and exit are reached
 * through the action table and a ref to the latest commands, and they share the unsaved flag and
 * the promise of the last save's beginning. When the start throws, UnreadableSketch takes the
 * editor's place.
 */
import {
  type CSSProperties,
  type ReactElement,
  type Ref,
  useImperativeHandle,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from 'react';
import { type Editor, type TLUiOverrides, Tldraw } from 'tldraw';
import { sketchActions } from './actions';
import { picturesArrived } from './arriving-pictures';
import { sketchAssets } from './assets';
import { sketchComponents } from './components';
import type { SketchDocument } from './document';
import { type FormSketchInterface, sketchInterface } from './interface';
import { SketchLayout } from './layout';
import { useMediaQuery } from './media-query';
import './SketchStylesheet.css';
import { GridShapeUtil } from './sheet/grid-shape';
import { startEditor } from './start';
import { editorAtom, getSketchSettings, updateSketchSettings } from './state';
import { symbolShapeUtils, symbolTools } from './symbols';
import { sketchTexts } from './texts';
import { SketchToolbar } from './toolbar/SketchToolbar';
import { sketchTools } from './tools';
import { UnreadableSketch } from './UnreadableSketch';
import { sketchUser } from './user';
import { wallShapeUtils, wallTools } from './walls';

export interface FormSketchProps {
  ref?: Ref<FormSketchInterface>;
  width?: number;
  height?: number;
  gridSize?: number;
  displayGrid?: boolean;
  canDuplicate?: boolean;
  canCreatePage?: boolean;
  showGridOptions?: boolean;
  canSave?: boolean;
  canExit?: boolean;
  canExport?: boolean;
  canvasData?: SketchDocument;
  /**
   * Called only after startEditor has succeeded, so a drawing that can't be opened never gets
   * here.
   */
  onMount?(sketch: FormSketchInterface): void;
  /** When the promise fails, the drawing counts as unsaved again. */
  onSaveInvoked?(sketch: FormSketchInterface): unknown;
  onExitInvoked?(hasUnsavedChanges: boolean): void;
  screenStyle?: CSSProperties;
}

const shapeUtils = [GridShapeUtil, ...wallShapeUtils, ...symbolShapeUtils];
const tools = [...wallTools, ...symbolTools];
/** What screen readers call the editor. */
const options = { branding: 'Sketch' };

/** The sketch editor, over the whole window. Whoever shows it stores the drawing and closes it. */
export function FormSketch({
  ref,
  width = 1920,
  height = 1080,
  gridSize: defaultGridSize = 16,
  displayGrid = true,
  canDuplicate = true,
  canCreatePage = true,
  showGridOptions = true,
  canSave = false,
  canExit = false,
  canExport = false,
  canvasData,
  onMount,
  onSaveInvoked,
  onExitInvoked,
  screenStyle,
}: FormSketchProps): ReactElement {
  const isNarrow = useMediaQuery('(max-width: 660px)');
  useLayoutEffect(() => {
    const options = { canExport, canSave, canExit, width, height, isMobile: isNarrow };
    // The old snapshot is taken out before the new one is made. Otherwise each run would nest the
    // earlier initialSettings one level deeper.
    const { initialSettings: _, ...settings } = getSketchSettings();
    updateSketchSettings({ ...options, initialSettings: { ...settings, ...options } });
  }, [canExport, canSave, canExit, width, height]);

  const [sketch, setSketch] = useState<FormSketchInterface | null>(null);
  // Despite the cast, the ref holds null until the editor has mounted and setSketch has run.
  useImperativeHandle(ref, () => sketch as FormSketchInterface, [sketch]);
  const hasUnsavedChanges = useRef(false);
  const sheetSize = useMemo(
    () => ({ width, height, defaultGridSize }),
    [width, height, defaultGridSize],
  );

  /** Settles when the save that was asked for last begins. */
  const saveBegins = useRef(Promise.resolve());
  // The order matters. Waiting for the pictures also lets pending change listeners run, so their
  // onChange can't raise the flag after it is cleared here. The flag drops before onSaveInvoked,
  // so that an edit made while the save is under way counts as unsaved.
  async function save(): Promise<void> {
    const editor = editorAtom.get();
    if (editor) saveBegins.current = picturesArrived(editor);
    await saveBegins.current;
    hasUnsavedChanges.current = false;
    try {
      if (sketch) await onSaveInvoked?.(sketch);
    } catch {
      hasUnsavedChanges.current = true;
    }
  }
  // Waits for the last save to begin, not to end. When exit follows save at once, both await the
  // same promise and save waited first, so the flag is already cleared when onExitInvoked reads
  // it.
  async function exit(): Promise<void> {
    await saveBegins.current;
    onExitInvoked?.(hasUnsavedChanges.current);
  }
  // Renewed at each render, so the memoized actions and components below call the current save and
  // exit without being rebuilt.
  const commands = useRef({ save, exit });
  commands.current = { save, exit };

  const [assets] = useState(sketchAssets);
  const [user] = useState(sketchUser);
  const overrides = useMemo<TLUiOverrides>(
    () => ({
      translations: sketchTexts,
      tools: sketchTools,
      actions: (editor, actions) =>
        sketchActions(editor, actions, {
          canSave,
          sheetSize,
          save: () => void commands.current.save(),
          exit: () => void commands.current.exit(),
        }),
    }),
    [canSave, sheetSize],
  );

  // Toolbar and ErrorFallback are new component types whenever this is computed again, and React
  // then mounts them afresh and drops their state. Hence the short list of dependencies.
  const components = useMemo(
    () => ({
      ...sketchComponents,
      Toolbar: () => (
        <SketchToolbar
          canDuplicate={canDuplicate}
          canCreatePage={canCreatePage}
          showGridOptions={showGridOptions}
        />
      ),
      ErrorFallback: () => <UnreadableSketch onExit={() => void commands.current.exit()} />,
    }),
    [canDuplicate, canCreatePage, showGridOptions],
  );

  const [isUnreadable, setIsUnreadable] = useState(false);
  // The returned function goes to Tldraw, which calls it when the editor is taken down.
  function onSketchEditorMount(editor: Editor): (() => void) | undefined {
    const onChange = (): void => {
      hasUnsavedChanges.current = true;
    };
    let stopListening: () => void;
    try {
      stopListening = startEditor(editor, { sheetSize, displayGrid, canvasData, onChange });
    } catch {
      setIsUnreadable(true);
      return;
    }
    const mounted = sketchInterface(editor, { sheetSize, displayGrid });
    setSketch(mounted);
    onMount?.(mounted);
    return stopListening;
  }

  if (isUnreadable) {
    // The editor never started, so there is nothing unsaved to report.
    return <UnreadableSketch screenStyle={screenStyle} onExit={() => onExitInvoked?.(false)} />;
  }
  return (
    <SketchLayout style={screenStyle} isNarrow={isNarrow}>
      <Tldraw
        shapeUtils={shapeUtils}
        tools={tools}
        overrides={overrides}
        user={user}
        options={options}
        assetUrls={assets}
        components={components}
        onMount={onSketchEditorMount}
      />
    </SketchLayout>
  );
}
