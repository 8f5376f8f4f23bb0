/** Runs what people begin with a tap. As long as that goes on, further taps do nothing. */
export function oneAtATime(): (work: () => Promise<unknown>) => Promise<void> {
  let isRunning = false;
  return async (work) => {
    if (isRunning) return;
    isRunning = true;
    try {
      await work();
    } finally {
      isRunning = false;
    }
  };
}
