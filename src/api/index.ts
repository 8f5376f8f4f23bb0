import { network } from './network';

/** The services without a screen, as `quillaven.api`. */
export const api = { network };

export type Api = typeof api;
