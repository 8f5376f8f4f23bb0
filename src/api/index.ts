/** The services without a screen, as `quillaven.api`. */
export const api = {};

export type Api = typeof api;
