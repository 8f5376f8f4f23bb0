import { getSketchSettings } from '../state';

const FEET_IN_A_METRE = 3.280839895;

/** The page pixels in a unit of the ruler. For feet the setting holds those of a metre. */
export function toSketchUnits(value: number | string, unit: string): number {
  const pixels = Number.parseFloat(String(value)) || 1;
  return unit === 'ft' ? pixels / FEET_IN_A_METRE : pixels;
}

export function sketchPixelsPerUnit(): number {
  const { rulerPixelUnits, rulerMeasurement } = getSketchSettings();
  return toSketchUnits(rulerPixelUnits ?? 64, rulerMeasurement);
}
