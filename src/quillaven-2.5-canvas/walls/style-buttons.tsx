/** What the style bar offers while people plan a floor. */
import type { ReactElement, ReactNode } from 'react';
import {
  DefaultColorStyle,
  getDefaultColorTheme,
  TldrawUiButton,
  TldrawUiButtonPicker,
  TldrawUiToolbar,
  useIsDarkMode,
  useValue,
} from 'tldraw';
import { PopoverButton } from '../buttons/PopoverButton';
import { ToolbarIcon } from '../buttons/ToolbarIcon';
import { updateSketchSettings, useSketchSettings } from '../state';
import { selectedToolState } from '../style/apply-style';
import { colors } from '../style/values';
import type { WallThickness } from './wall';
import {
  applyWallStyleToActiveHandle,
  setWallColor,
  setWallThickness,
  wallStyleAtom,
} from './wall-style';

/**
 * The buttons stand in this order, and the tests pick them by their index.
 */
const thicknesses: WallThickness[] = ['external', 'internal', 'partition'];

/**
 * `name` is what a screen reader says. It falls back to `title`, and is needed where several
 * buttons share one title, as those for the thickness do.
 */
interface ChoiceProps {
  title: string;
  name?: string;
  isChosen: boolean;
  onChoose(): void;
  children: ReactNode;
}

const Choice = ({
  title,
  name = title,
  isChosen,
  onChoose,
  children,
}: ChoiceProps): ReactElement => (
  <TldrawUiButton
    type="tool"
    role="radio"
    aria-checked={isChosen}
    title={title}
    aria-label={name}
    data-testid="mobile-styles.button"
    onClick={onChoose}
  >
    {children}
  </TldrawUiButton>
);

/**
 * Follows the state of the tool, so the buttons change as soon as another one is chosen. Tools of
 * the floor planner without choices of their own, such as the door tool, get null.
 */
export function FloorPlannerSubToolbar(): ReactElement | null {
  const { toolId, stateId } = useValue(selectedToolState);
  if (toolId !== 'floor-planner') return null;
  if (stateId === 'wall-tool') return <WallThicknessButtons />;
  return stateId === 'ruler-tool' ? <RulerUnitButtons /> : null;
}

/** Kind and colour of the next walls, and of the point that people have picked. */
function WallThicknessButtons(): ReactElement {
  // The canvas writes to the same atom when a point is picked, so these buttons show that point's
  // style as well as the style of walls to come.
  const { thickness, color } = useValue(wallStyleAtom);
  const theme = getDefaultColorTheme({ isDarkMode: useIsDarkMode() });
  return (
    <>
      {thicknesses.map((kind) => (
        <Choice
          key={kind}
          title="Wall Tool - Wall Thickness"
          name={`Wall Tool - Wall Thickness: ${kind}`}
          isChosen={kind === thickness}
          onChoose={() => {
            // The order matters: `applyWallStyleToActiveHandle` is given no value, so the choice
            // has to be stored before it can reach the active point.
            setWallThickness(kind);
            applyWallStyleToActiveHandle();
          }}
        >
          <ToolbarIcon icon={`wall-${kind}`} />
        </Choice>
      ))}
      <div className="tlui-button__tool_divider" />
      <PopoverButton
        id="wall-color-popover"
        title="Wall Tool - Colour Picker"
        icon="colour-palette"
        color="black"
      >
        <TldrawUiToolbar label="Color">
          <TldrawUiButtonPicker
            title="Color"
            uiType="color"
            style={DefaultColorStyle}
            items={colors}
            value={{ type: 'shared', value: color }}
            theme={theme}
            onValueChange={(_, value) => {
              // Stored first and applied second, as with the thickness.
              setWallColor(value);
              applyWallStyleToActiveHandle();
            }}
          />
        </TldrawUiToolbar>
      </PopoverButton>
    </>
  );
}

/** Whether dragged walls tell their length, and in what. */
function RulerUnitButtons(): ReactElement {
  // `LengthLabel` reads the same two settings whenever it is shown, so a change takes effect with
  // the next step of a drag.
  const { showRuler, rulerMeasurement } = useSketchSettings();
  // Both units write the one setting, so choosing 'ft' takes the mark off 'm'.
  const unit = (name: 'm' | 'ft', title: string): ReactElement => (
    <Choice
      title={title}
      isChosen={rulerMeasurement === name}
      onChoose={() => updateSketchSettings({ rulerMeasurement: name })}
    >
      <div className="tlui-icon__backdrop" />
      {name}
    </Choice>
  );
  // The first button is a switch of its own, though it has the role of a radio button like the
  // rest: a second click turns it off. The unit stays as chosen meanwhile and can still be
  // changed.
  return (
    <>
      <Choice
        title="Wall Tool - Show Ruler"
        isChosen={showRuler}
        onChoose={() => updateSketchSettings({ showRuler: !showRuler })}
      >
        <ToolbarIcon icon="ruler" />
      </Choice>
      {unit('m', 'Wall Tool - Meters')}
      {unit('ft', 'Wall Tool - Feet')}
    </>
  );
}
