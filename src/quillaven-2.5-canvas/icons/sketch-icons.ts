/** The sketch tool's own pictures. */
export const sketchIcons: Record<string, string> = {};
