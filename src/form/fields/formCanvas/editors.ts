/**
 * Who draws: sketches, and on photos. Without an editor there are no buttons that would open it. Whoever
 * builds one enters it here.
 */
export const editors = {
  /** Hears the window message "formSketch". */
  formSketch: false,
  /** The page `canvasAdvancedPage`. */
  advanced: true,
};
