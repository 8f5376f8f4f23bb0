import type { CSSProperties, ReactElement } from 'react';
import { SketchScreen } from './layout';
import './SketchStylesheet.css';

interface Props {
  screenStyle?: CSSProperties;
  onExit(): void;
}

/** Stands in for a drawing that can't be shown. Nothing can be saved here, so what is stored stays. */
export const UnreadableSketch = ({ screenStyle, onExit }: Props): ReactElement => (
  <SketchScreen style={screenStyle}>
    <div className="sketch-unreadable" role="alert">
      <p>This drawing can’t be opened now. It stays as it was saved.</p>
      <button type="button" onClick={onExit}>
        Exit
      </button>
    </div>
  </SketchScreen>
);
