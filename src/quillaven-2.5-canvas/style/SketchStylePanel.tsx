/*
 * Builds the style controls from one map of shared styles: each section looks its styles up in the
 * map and leaves out the controls for which the map has none. A choice goes to applyStyle, which
 * writes to the editor held in editorAtom, and the new value comes back down in the next map, so
 * no component here keeps a value of its own. Fill, dash, size, font, text alignment and colour
 * sit behind popover buttons, while kinds, splines, arrowheads and vertical alignment use the
 * dropdowns of pickers.tsx.
 */
import type { ReactElement, ReactNode } from 'react';
import {
  ArrowShapeArrowheadEndStyle,
  ArrowShapeArrowheadStartStyle,
  DefaultColorStyle,
  DefaultDashStyle,
  DefaultFillStyle,
  DefaultFontStyle,
  DefaultHorizontalAlignStyle,
  DefaultSizeStyle,
  DefaultTextAlignStyle,
  DefaultVerticalAlignStyle,
  type Editor,
  GeoShapeGeoStyle,
  getDefaultColorTheme,
  kickoutOccludedShapes,
  LineShapeSplineStyle,
  OpacitySlider,
  type ReadonlySharedStyleMap,
  type SharedStyle,
  type StyleProp,
  type StyleValuesForUi,
  type TLArrowShapeArrowheadStyle,
  TldrawUiButton,
  TldrawUiButtonIcon,
  TldrawUiButtonPicker,
  TldrawUiToolbar,
  useEditor,
  useIsDarkMode,
  useTranslation,
  useValue,
} from 'tldraw';
import { nameOf } from '../buttons/names';
import { PopoverButton } from '../buttons/PopoverButton';
import { ToolbarLabel } from '../toolbar/parts';
import { FloorPlannerSubToolbar } from '../walls';
import { applyStyle, selectedToolState } from './apply-style';
import { StyleDoublePicker, StyleDropdownPicker } from './pickers';
import {
  arrowheads,
  colors,
  dashes,
  fills,
  fonts,
  geoKinds,
  labelAlignments,
  lineSizes,
  splines,
  textAlignments,
  verticalAlignments,
} from './values';

/**
 * For the sections below the panel, which checks the map for null before it draws them.
 */
interface StylesProps {
  styles: ReadonlySharedStyleMap;
}

/** The styles that matter to the selection or the tool in hand. */
export function SketchStylePanel({
  styles,
}: {
  styles: ReadonlySharedStyleMap | null;
}): ReactElement | null {
  // A subscription to the computed tool state: the panel draws itself again when the tool changes,
  // even if the styles stay the same.
  const { toolId } = useValue(selectedToolState);
  // The floor planner has a toolbar of its own to show, so with that tool the panel goes on
  // without styles. That is why each section below tests styles again.
  if (!styles && toolId !== 'floor-planner') return null;
  return (
    <>
      <div className="sketch-styles sideways">
        {styles && <ShapeStyleSection styles={styles} />}
        {styles?.get(DefaultFontStyle) && <TextStyleSection styles={styles} />}
        {styles && <KindSection styles={styles} />}
        <FloorPlannerSubToolbar />
      </div>
      <div data-testid="style.panel">{styles && <ColorPopover styles={styles} />}</div>
    </>
  );
}

/**
 * The title is a translation key, not finished text. The value may be of type mixed, when the
 * selected shapes differ. onChange runs after the style has been applied.
 */
interface PickerProps<Value extends string> {
  title: string;
  uiType: string;
  style: StyleProp<Value>;
  items: StyleValuesForUi<Value>;
  value: SharedStyle<Value>;
  onChange?(): void;
}

/** A style's values as buttons. A choice is no undo step: it goes with the step before it. */
function Picker<Value extends string>({ onChange, ...picker }: PickerProps<Value>): ReactElement {
  const isDarkMode = useIsDarkMode();
  // Shadows the key in picker.title. Below, title has to stand after the spread of picker, or the
  // buttons would get the untranslated key.
  const title = useTranslation()(picker.title);
  return (
    <TldrawUiToolbar label={title}>
      <TldrawUiButtonPicker
        {...picker}
        title={title}
        theme={getDefaultColorTheme({ isDarkMode })}
        onValueChange={(style, value) => {
          // The order matters: onChange may look at the shapes as they are after the change, as
          // the size picker does to find those that no longer touch their sheet.
          applyStyle(style, value);
          onChange?.();
        }}
      />
    </TldrawUiToolbar>
  );
}

/**
 * The value is left out because PickerPopover reads it from the map itself. The trigger is the
 * translation key for the button, and title the one for the row of choices inside.
 */
interface PickerPopoverProps<Value extends string> extends Omit<PickerProps<Value>, 'value'> {
  id: string;
  trigger: string;
  name?: string;
  styles: ReadonlySharedStyleMap;
  beside?: ReactNode;
}

/** A button that shows the style's value, with the others in a popover. */
function PickerPopover<Value extends string>({
  id,
  trigger,
  name,
  styles,
  beside,
  ...picker
}: PickerPopoverProps<Value>): ReactElement | null {
  const translate = useTranslation();
  const value = styles.get(picker.style);
  // A style that the map lacks doesn't apply to the selection or the tool, so its button goes
  // away. Hooks have to stay above this return.
  if (!value) return null;
  // Finds the icon for the button. A shared size of m gives size-medium. A mixed value matches no
  // item, and neither does a shared value that the items don't list, so both end up with the icon
  // named mixed.
  const shown = picker.items.find((item) => value.type === 'shared' && item.value === value.value);
  return (
    <PopoverButton
      id={id}
      name={name}
      title={translate(trigger)}
      icon={String(shown?.icon ?? 'mixed')}
    >
      <div className="tlui-style-panel__row">
        <Picker {...picker} value={value} />
        {beside}
      </div>
    </PopoverButton>
  );
}

/** Takes selected shapes off their sheet that don't touch it any more, now that their size is another. */
function letGoOfWhatLeft(editor: Editor): void {
  const selected = editor.getSelectedShapeIds();
  // Without a selection the style only went to the shapes drawn next, so there is nothing that
  // could have left a sheet.
  if (selected.length > 0) kickoutOccludedShapes(editor, selected);
}

/**
 * Of the three pickers only size passes onChange, because a new size can change how much room a
 * shape takes up, while fill and dash leave its bounds alone.
 */
function ShapeStyleSection({ styles }: StylesProps): ReactElement {
  // Needed only for the check after a change of size; the pickers reach the editor through
  // applyStyle.
  const editor = useEditor();
  return (
    <section className="tlui-style-panel__section" aria-label="style panel styles">
      <PickerPopover
        styles={styles}
        id="fill-popover"
        trigger="Fill Style"
        title="style-panel.fill"
        uiType="fill"
        style={DefaultFillStyle}
        items={fills}
      />
      <PickerPopover
        styles={styles}
        id="dash-popover"
        trigger="Line Style"
        title="style-panel.dash"
        uiType="dash"
        style={DefaultDashStyle}
        items={dashes}
      />
      <PickerPopover
        styles={styles}
        id="size-popover"
        trigger="style-panel.size"
        title="style-panel.size"
        uiType="size"
        style={DefaultSizeStyle}
        items={lineSizes}
        onChange={() => letGoOfWhatLeft(editor)}
      />
    </section>
  );
}

/**
 * Handles two separate alignments: that of text shapes, in a popover, and that of labels inside
 * other shapes, in a row of its own. The panel draws this section only where the map has a font
 * style.
 */
function TextStyleSection({ styles }: StylesProps): ReactElement {
  // Decides on the whole label row: without a horizontal label alignment the vertical one isn't
  // shown either.
  const labelAlign = styles.get(DefaultHorizontalAlignStyle);
  const verticalAlign = styles.get(DefaultVerticalAlignStyle);
  // Both alignment pickers share these, so they carry the same title and differ in the style they
  // write and in their items.
  const align = { title: 'style-panel.align', uiType: 'align' };
  return (
    <section className="tlui-style-panel__section" aria-label="style panel text">
      <PickerPopover
        styles={styles}
        id="font-popover"
        trigger="style-panel.title"
        name="Font"
        title="style-panel.font"
        uiType="font"
        style={DefaultFontStyle}
        items={fonts}
      />
      <PickerPopover
        {...align}
        styles={styles}
        id="text-align-popover"
        trigger="style-panel.title"
        name="Align"
        style={DefaultTextAlignStyle}
        items={textAlignments}
        beside={<NoVerticalAlign />}
      />
      {labelAlign && (
        <div className="tlui-style-panel__row">
          <Picker
            {...align}
            style={DefaultHorizontalAlignStyle}
            items={labelAlignments}
            value={labelAlign}
          />
          {verticalAlign ? (
            <StyleDropdownPicker
              id="geo-vertical-alignment"
              type="icon"
              uiType="verticalAlign"
              name="style-panel.vertical-align"
              style={DefaultVerticalAlignStyle}
              values={verticalAlignments}
              value={verticalAlign}
            />
          ) : (
            <NoVerticalAlign />
          )}
        </div>
      )}
    </section>
  );
}

/**
 * A disabled button that keeps the place of the vertical alignment beside the horizontal one. The
 * popover for text shapes always has it, the label row only when the map has no vertical
 * alignment.
 */
function NoVerticalAlign(): ReactElement {
  const title = useTranslation()('style-panel.vertical-align');
  return (
    <TldrawUiButton type="icon" title={title} data-testid="vertical-align" disabled>
      <TldrawUiButtonIcon icon="vertical-align-middle" />
    </TldrawUiButton>
  );
}

/** What only some shapes have: their kind, their arrowheads, their corners. */
function KindSection({ styles }: StylesProps): ReactElement | null {
  // These four are objects or undefined. A mixed style is an object too, so the tests below ask
  // whether the style applies at all, not whether the shapes agree on it.
  const geo = styles.get(GeoShapeGeoStyle);
  const start = styles.get(ArrowShapeArrowheadStartStyle);
  const end = styles.get(ArrowShapeArrowheadEndStyle);
  const spline = styles.get(LineShapeSplineStyle);
  // Keeps an empty section out of the bar. The arrowheads need both ends, so a map with just one
  // of them would still pass here but draw no arrowhead picker.
  if (!geo && !start && !end && !spline) return null;
  return (
    <section className="tlui-style-panel__section" aria-label="style panel styles">
      {geo && (
        <StyleDropdownPicker
          id="geo"
          type="menu"
          uiType="geo"
          label="style-panel.geo"
          style={GeoShapeGeoStyle}
          values={geoKinds}
          value={geo}
        />
      )}
      {start && end && <ArrowheadsPicker start={start} end={end} />}
      {spline && (
        <StyleDropdownPicker
          id="spline"
          type="menu"
          uiType="spline"
          label="style-panel.spline"
          style={LineShapeSplineStyle}
          values={splines}
          value={spline}
        />
      )}
    </section>
  );
}

/**
 * Both ends offer the same list of heads but write to different styles. StyleDoublePicker mirrors
 * the icons of the start.
 */
const ArrowheadsPicker = (ends: {
  start: SharedStyle<TLArrowShapeArrowheadStyle>;
  end: SharedStyle<TLArrowShapeArrowheadStyle>;
}): ReactElement => (
  <StyleDoublePicker
    label="style-panel.arrowheads"
    start={{
      uiType: 'arrowheadStart',
      label: 'style-panel.arrowhead-start',
      value: ends.start,
      style: ArrowShapeArrowheadStartStyle,
      values: arrowheads,
    }}
    end={{
      uiType: 'arrowheadEnd',
      label: 'style-panel.arrowhead-end',
      value: ends.end,
      style: ArrowShapeArrowheadEndStyle,
      values: arrowheads,
    }}
  />
);

function ColorPopover({ styles }: StylesProps): ReactElement | null {
  const color = styles.get(DefaultColorStyle);
  // The opacity slider lives in this popover, so it goes away together with the colour.
  if (!color) return null;
  // The button wears the shared colour, or black when the selection has several. The slider is
  // named through a ref because OpacitySlider renders its own markup; box is null when React lets
  // go of the element, hence the optional call.
  return (
    <PopoverButton
      id="color-popover"
      title="Color"
      icon="colour-palette"
      color={color.type === 'shared' ? color.value : 'black'}
    >
      <Picker
        title="style-panel.color"
        uiType="color"
        style={DefaultColorStyle}
        items={colors}
        value={color}
      />
      <div
        className="sketch-opacity"
        data-testid="style.panel"
        ref={(box) => nameOf('Opacity')(box?.querySelector('[role="slider"]'))}
      >
        <ToolbarLabel variant="header">Opacity</ToolbarLabel>
        <OpacitySlider />
      </div>
    </PopoverButton>
  );
}
