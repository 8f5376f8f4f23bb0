/*
 * Lets people edit the sheet's measures in a draft and writes them out on saving. The draft starts
 * from the current page's sheet, with the sketch settings filling the gaps, and each field changes
 * it through change. Lengths are held in page pixels throughout; the unit fields only convert on
 * the way in and out. Saving updates the settings, then the sheet if the page has one, then the
 * camera, while Cancel just closes.
 */
import { type ReactElement, useState } from 'react';
import {
  TldrawUiButton,
  TldrawUiButtonCheck,
  TldrawUiButtonLabel,
  TldrawUiDialogBody,
  TldrawUiDialogCloseButton,
  TldrawUiDialogFooter,
  TldrawUiDialogHeader,
  TldrawUiDialogTitle,
  useEditor,
} from 'tldraw';
import { ButtonRadioGroup } from '../buttons/ButtonRadioGroup';
import {
  getSketchSettings,
  type RulerUnit,
  type SketchValues,
  updateSketchSettings,
} from '../state';
import { fitCameraToGrid } from './fit-camera';
import { type GridShape, sheetOf } from './grid-shape';
import { MultiUnitInput, type UnitItem } from './MultiUnitInput';
import { changeSheet } from './sheets';
import { toSketchUnits } from './units';

type SheetValues = Pick<
  SketchValues,
  'width' | 'height' | 'defaultGridSize' | 'rulerPixelUnits' | 'rulerMeasurement' | 'showRuler'
>;

const units: { label: string; value: RulerUnit }[] = [
  { label: 'Meters', value: 'm' },
  { label: 'Feet', value: 'ft' },
  { label: 'Inches', value: 'in' },
  { label: 'Centimeters', value: 'cm' },
  { label: 'Millimeters', value: 'mm' },
];

/**
 * Picks out the six fields the dialog edits, so that nothing else from the settings gets into the
 * draft and is written back on saving.
 */
const sheetValues = (values: SketchValues): SheetValues => {
  const { width, height, defaultGridSize, rulerPixelUnits, rulerMeasurement, showRuler } = values;
  return { width, height, defaultGridSize, rulerPixelUnits, rulerMeasurement, showRuler };
};

/**
 * What the sheet says wins over the settings. A sheet without a ruler unit counts as metres,
 * whatever unit the settings hold, while its other missing values come from the settings.
 */
function startValues(sheet: GridShape | undefined): SheetValues {
  const settings = sheetValues(getSketchSettings());
  if (!sheet) return settings;
  const { w, h, gridSize, pixelToUnit, rulerUnit, showRuler } = sheet.props;
  return {
    width: w ?? settings.width,
    height: h ?? settings.height,
    defaultGridSize: gridSize ?? settings.defaultGridSize,
    rulerPixelUnits: pixelToUnit ?? settings.rulerPixelUnits,
    rulerMeasurement: rulerUnit ?? 'm',
    showRuler: showRuler ?? settings.showRuler,
  };
}

/** The number at the start of a text. What no sheet can have counts as 1. */
function readNumber(text: string): number {
  // "2.5 m" reads as 2.5. An empty field, letters, "0" and "-3" all give 1, since NaN is not above
  // 0 either. So no length becomes zero or negative, and neither does the scale that lengths are
  // divided by.
  const number = Number.parseFloat(text);
  return number > 0 ? number : 1;
}

/**
 * Cuts the long tails that division leaves, and the zeros toFixed adds: a third shows as 0.333333,
 * and 2.500000 as 2.5.
 */
const plain = (value: number): string => String(Number(value.toFixed(6)));

/** The sheet's size, its grid and its ruler. Nothing is kept before people save. */
export function GridSettingsDialog({ onClose }: { onClose(): void }): ReactElement {
  const editor = useEditor();
  // Passed as a function, so the sheet is read once when the dialog opens and later renders don't
  // overwrite the draft.
  const [values, setValues] = useState(() => startValues(sheetOf(editor)));
  const change = (changes: Partial<SheetValues>): void =>
    setValues((before) => ({ ...before, ...changes }));
  const { rulerMeasurement, rulerPixelUnits, showRuler } = values;
  // With 64 pixels to the metre this is 64 for metres but about 19.507 for feet, so a sheet 640
  // pixels wide shows as 10 m or about 32.808 ft. Choosing another unit changes the numbers shown,
  // not the sheet's size.
  const pixelsPerUnit = toSketchUnits(rulerPixelUnits, rulerMeasurement);

  // Two fields for one stored length, the first in the ruler's unit and the second in pixels.
  // Changing either moves the other at the next render.
  const length = (key: 'width' | 'height'): UnitItem[] => [
    {
      id: `${key}-unit`,
      label: rulerMeasurement,
      labelPosition: 'end',
      value: plain(values[key] / pixelsPerUnit),
      // Typing 5 at 64 pixels per unit stores 320, which the pixel field then shows.
      onValueChange: (text) => change({ [key]: readNumber(text) * pixelsPerUnit }),
    },
    {
      id: `${key}-px`,
      label: 'px',
      labelPosition: 'end',
      value: plain(values[key]),
      onValueChange: (text) => change({ [key]: readNumber(text) }),
    },
  ];
  // The blank label is still rendered, so the field has an empty place where a unit would stand,
  // but it is trimmed out of the spoken name. The grid size is further cut to a whole number of at
  // least 1 by its caller, so 16.7 becomes 16 and 0.4 becomes 1; the pixels per unit keep their
  // fraction.
  const single = (id: string, value: number, onNumber: (number: number) => void): UnitItem[] => [
    {
      id,
      label: ' ',
      labelPosition: 'end',
      value: plain(value),
      onValueChange: (text) => onNumber(readNumber(text)),
    },
  ];

  function save(): void {
    // Comes before the camera is fitted, which reads the grid size from these settings, and the
    // width and height too when the page has no sheet.
    updateSketchSettings(values);
    const sheet = sheetOf(editor);
    if (sheet) {
      // Marked before the change, so that undo has a point to return to from the sheet's new
      // measures.
      editor.markHistory('sheet settings');
      changeSheet(editor, sheet, {
        w: values.width,
        h: values.height,
        gridSize: values.defaultGridSize,
        rulerUnit: rulerMeasurement,
        pixelToUnit: rulerPixelUnits,
        showRuler,
      });
    }
    // The bounds depend on both the settings and the sheet, so this has to follow both updates.
    fitCameraToGrid(editor);
    onClose();
  }

  return (
    <>
      <TldrawUiDialogHeader>
        <TldrawUiDialogTitle>Settings</TldrawUiDialogTitle>
        <TldrawUiDialogCloseButton />
      </TldrawUiDialogHeader>
      <TldrawUiDialogBody className="grid-settings-display">
        <MultiUnitInput label="Width" items={length('width')} />
        <MultiUnitInput label="Height" items={length('height')} />
        <MultiUnitInput
          label="Grid Size"
          items={single('grid-size', values.defaultGridSize, (size) =>
            change({ defaultGridSize: Math.max(1, Math.trunc(size)) }),
          )}
        />
        <MultiUnitInput
          label="Pixel to Unit"
          items={single('pixel-to-unit', rulerPixelUnits, (pixels) =>
            change({ rulerPixelUnits: pixels }),
          )}
        />
        <ButtonRadioGroup
          label="Unit Type"
          items={units}
          value={rulerMeasurement}
          onValueChange={(unit) => change({ rulerMeasurement: unit })}
        />
        <div className="tlui-input__wrapper">
          <span className="tlui-input__label">Show Ruler</span>
          <TldrawUiButton
            type="icon"
            role="checkbox"
            aria-checked={showRuler}
            aria-label="Show Ruler"
            onClick={() => change({ showRuler: !showRuler })}
          >
            <TldrawUiButtonCheck checked={showRuler} />
          </TldrawUiButton>
        </div>
      </TldrawUiDialogBody>
      <TldrawUiDialogFooter className="tlui-dialog__footer__actions">
        <TldrawUiButton
          type="normal"
          onClick={() => change(sheetValues(getSketchSettings().initialSettings))}
        >
          <TldrawUiButtonLabel>Defaults</TldrawUiButtonLabel>
        </TldrawUiButton>
        <TldrawUiButton type="normal" onClick={onClose}>
          <TldrawUiButtonLabel>Cancel</TldrawUiButtonLabel>
        </TldrawUiButton>
        <TldrawUiButton type="primary" onClick={save}>
          <TldrawUiButtonLabel>Save</TldrawUiButtonLabel>
        </TldrawUiButton>
      </TldrawUiDialogFooter>
    </>
  );
}
