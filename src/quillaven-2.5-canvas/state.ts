/** What the pieces of the sketch tool share. These signals outlive one editor. */
import { atom, type Editor, type TLAssetId, type TLPageId, useValue } from 'tldraw';

export type RulerUnit = 'm' | 'ft' | 'in' | 'cm' | 'mm';

export interface SketchValues {
  showRuler: boolean;
  rulerMeasurement: RulerUnit;
  /** Page pixels in one metre (also for feet), centimetre, millimetre or inch. */
  rulerPixelUnits: number;
  canExport: boolean;
  canSave: boolean;
  canExit: boolean;
  /** The sheet's size where a page has no sheet. */
  width: number;
  height: number;
  defaultGridSize: number;
  isMobile: boolean;
}

export interface SketchSettings extends SketchValues {
  /** What the "Defaults" of the sheet's settings bring back. */
  initialSettings: SketchValues;
}

const defaults: SketchValues = {
  showRuler: true,
  rulerMeasurement: 'm',
  rulerPixelUnits: 64,
  canExport: true,
  canSave: false,
  canExit: false,
  width: 1024,
  height: 1024,
  defaultGridSize: 16,
  isMobile: false,
};

export const settingsAtom = atom<SketchSettings>('settings atom', {
  ...defaults,
  initialSettings: { ...defaults },
});

export const getSketchSettings = (): SketchSettings => settingsAtom.get();

export const useSketchSettings = (): SketchSettings => useValue(settingsAtom);

export function updateSketchSettings(changes: Partial<SketchSettings>): void {
  settingsAtom.update((settings) => ({ ...settings, ...changes }));
}

export interface LegendEntry {
  count: number;
  assetId: TLAssetId;
  label: string;
}

export interface LegendPage {
  icons: Record<string, LegendEntry>;
}

/** The icons on each page, in the order in which they first came. */
export interface SketchLegend {
  page: Record<TLPageId, LegendPage>;
  version: 2;
}

export const emptyLegend = (): SketchLegend => ({ page: {}, version: 2 });

export const legendAtom = atom<SketchLegend>('legend atom', emptyLegend());

export const editorAtom = atom<Editor | null>('editor atom', null);
