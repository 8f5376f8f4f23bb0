const query = new URLSearchParams(location.search);

/**
 * The query that the page was opened with. Links that reach the running app come through the
 * global `handleOpenURL`, which a native container calls with the whole address.
 */
export const startParameters = (): URLSearchParams => query;

/** Takes the query out of the address: what it asked for isn't done again after a reload. */
export const forgetStartParameters = (): void =>
  history.replaceState(history.state, '', location.pathname);
