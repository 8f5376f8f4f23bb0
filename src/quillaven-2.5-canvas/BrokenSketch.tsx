import type { ReactElement } from 'react';

/** Stands in for a drawing that can't be shown. It can't be saved either, so what is stored stays. */
export const BrokenSketch = ({ onExit }: { onExit(): void }): ReactElement => (
  <div className="sketch-broken" role="alert">
    <p>This drawing can’t be opened. It stays as it was saved.</p>
    <button type="button" onClick={onExit}>
      Exit
    </button>
  </div>
);
