/**
 * Who draws: sketches, and on photos. Without an editor there are no buttons that would open it. Whoever
 * builds one enters it here.
 */
export const editors = {
  /** Hears the window message "formSketch". */
  formSketch: true,
  /** The page `canvasAdvancedPage`. */
  advanced: true,
};

/** Tells the sketch editor that what it has handed over lies nowhere yet. */
export const tellDrawingNotKept = (): boolean => window.dispatchEvent(new Event('drawing:notKept'));
