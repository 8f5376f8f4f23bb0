/** Keeps the built page on the device for starts without a network. */
export async function keepPageOffline(): Promise<void> {
  if (!import.meta.env.PROD || !navigator.serviceWorker) return;
  // The first start has the line to itself; the rest of the page is fetched afterwards.
  if (document.readyState !== 'complete') {
    await new Promise((loaded) => window.addEventListener('load', loaded, { once: true }));
  }
  try {
    await navigator.serviceWorker.register('/service-worker.js');
  } catch (problem) {
    console.warn('The page is not kept for starts without a network:', problem);
  }
}
