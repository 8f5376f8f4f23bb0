const TIME_LIMIT = 20_000;

/**
 * Brings a service that somebody else offers as a script. The address is loaded once, whoever asks, and
 * again after a failure. It has arrived when it has run, or, with a `readyCall`, when it calls the
 * global of that name.
 */
export function outsideService<Service>(
  name: string,
  onPage: () => Service | undefined,
): (address: string, readyCall?: string) => Promise<Service> {
  let loading: Promise<void> | undefined;
  return async (address, readyCall) => {
    loading ??= loadScript(address, readyCall);
    await loading.catch(() => {});
    const service = onPage();
    if (service) return service;
    // Also when a page came in place of the script, as hotel networks send it.
    loading = undefined;
    throw new Error(`The ${name} service could not be reached.`);
  };
}

async function loadScript(address: string, readyCall?: string): Promise<void> {
  const script = document.createElement('script');
  script.src = address;
  let late: ReturnType<typeof setTimeout> | undefined;
  try {
    await new Promise<void>((resolve, reject) => {
      script.onerror = reject;
      late = setTimeout(reject, TIME_LIMIT);
      if (readyCall) Object.assign(window, { [readyCall]: resolve });
      else script.onload = () => resolve();
      document.head.append(script);
    });
  } catch (error) {
    script.remove();
    throw error;
  } finally {
    clearTimeout(late);
  }
}
