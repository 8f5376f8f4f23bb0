const TIME_LIMIT = 20_000;

/**
 * Brings the script of an outside service into the page. It has arrived when it has run, or, with a
 * `readyCall`, when it calls the global of that name. One that doesn't arrive in time is given up.
 */
export async function loadScript(address: string, readyCall?: string): Promise<void> {
  const script = document.createElement('script');
  script.src = address;
  try {
    await new Promise<void>((resolve, reject) => {
      const fail = (): void => reject(new Error('The script did not arrive.'));
      script.onerror = fail;
      setTimeout(fail, TIME_LIMIT);
      if (readyCall) Object.assign(window, { [readyCall]: resolve });
      else script.onload = () => resolve();
      document.head.append(script);
    });
  } catch (error) {
    script.remove();
    throw error;
  }
}
