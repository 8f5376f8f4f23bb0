/*
 * Draws the legend's white box with its shadow, on screen and in exports. Both ways end in
 * drawBox(), which gets the icons of the page that holds the legend; the screen goes through a
 * component that follows the counts, the export reads them once. The names and numbers aren't
 * drawn here.
 */
import type { ReactElement } from 'react';
import { BaseBoxShapeUtil, SVGContainer, type TLBaseShape, useEditor, useValue } from 'tldraw';
import type { LegendPage } from '../../state';
import { iconsBeside } from './counts';

interface LegendProps {
  w: number;
  h: number;
  /** Stored drawings carry these; nothing reads them. */
  legendWidth?: number;
  legendHeight?: number;
  legendCount?: boolean | number;
}

/** The box in a sheet's corner that lists the symbols on the page. */
export type LegendShape = TLBaseShape<'legend', LegendProps>;

export class LegendShapeUtil extends BaseBoxShapeUtil<LegendShape> {
  static override type = 'legend' as const;

  override getDefaultProps(): LegendProps {
    return { w: 300, h: 50, legendWidth: 16, legendHeight: 16, legendCount: true };
  }

  override component(legend: LegendShape): ReactElement {
    return <Legend legend={legend} />;
  }

  override toSvg(legend: LegendShape): ReactElement | null {
    // No hooks here: this is a method of the shape util and not a component.
    return drawBox(legend, iconsBeside(this.editor, legend));
  }

  override indicator({ props }: LegendShape): ReactElement {
    return <rect width={props.w} height={props.h} />;
  }
}

function Legend({ legend }: { legend: LegendShape }): ReactElement {
  const editor = useEditor();
  // useValue() draws the box again when the counts that iconsBeside() reads change.
  const page = useValue('the page with its icons', () => iconsBeside(editor, legend), [
    editor,
    legend,
  ]);
  return <SVGContainer>{drawBox(legend, page)}</SVGContainer>;
}

function drawBox({ props: { w, h } }: LegendShape, { icons }: LegendPage): ReactElement | null {
  // Without symbols the shape stays but has no picture, also in an export.
  if (Object.keys(icons).length === 0) return null;
  return (
    <>
      <defs>
        <filter id="dropshadow" height="130%">
          <feDropShadow dx="3" dy="3" stdDeviation="0.5" floodColor="#000" floodOpacity="0.33" />
        </filter>
      </defs>
      <rect width={w} height={h} rx="16" ry="16" fill="white" filter="url(#dropshadow)" />
    </>
  );
}
