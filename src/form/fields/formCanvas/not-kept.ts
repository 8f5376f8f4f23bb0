/** Tells the sketch editor that what it has handed over lies nowhere yet. */
export const tellDrawingNotKept = (): boolean => window.dispatchEvent(new Event('drawing:notKept'));
