/** Ends when the page has nothing more urgent to do, such as drawing a screen. */
export const idle = (): Promise<unknown> =>
  new Promise((resolve) => {
    if ('requestIdleCallback' in window) requestIdleCallback(resolve, { timeout: 1000 });
    else setTimeout(resolve, 200); // iPhones
  });
