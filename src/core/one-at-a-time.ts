/**
 * Runs what people begin with a tap. As long as that goes on, further taps do nothing. Where several
 * forms may be on their way, `form` says which one is meant.
 */
export function oneAtATime(): (work: () => Promise<unknown>, form?: HTMLElement) => Promise<void> {
  const running = new Set<HTMLElement | undefined>();
  return async (work, form) => {
    if (running.has(form)) return;
    running.add(form);
    try {
      await work();
    } finally {
      running.delete(form);
    }
  };
}
