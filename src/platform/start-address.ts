/**
 * The query that the page was opened with. Links that reach the running app come through the
 * global `handleOpenURL`, which a native container calls with the whole address.
 */
export const startParameters = (): URLSearchParams => new URLSearchParams(location.search);
