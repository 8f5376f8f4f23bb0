/*
 * Reads the styles that matter to the selection or the tool from the surrounding editor and passes
 * them, null included, to the panel inside the toolbar's markup, so it has to be rendered within
 * tldraw's context.
 */
import type { ReactElement } from 'react';
import { useRelevantStyles } from 'tldraw';
import { SketchStylePanel } from './SketchStylePanel';

/** The bar above the tools. */
export function StylePanelBar(): ReactElement {
  const styles = useRelevantStyles();
  return (
    <div className="tlui-toolbar__inner">
      <div className="tlui-toolbar__extras" />
      <div className="tlui-toolbar__tools sketch-style-bar" role="radiogroup" aria-label="Styles">
        <div id="_ra__main" className="tlui-toolbar__tools__list">
          <SketchStylePanel styles={styles} />
        </div>
      </div>
    </div>
  );
}
