/** What the page sends to its database engine. Other workers are sent something else. */
type Request = [id: number, command: string, ...parameters: unknown[]];

/**
 * Gives a clock that adds up the time in which the app's transactions run, as the page sees it.
 * It counts in databases that are opened afterwards.
 */
export function databaseClock(): () => number {
  let total = 0;
  window.Worker = class extends Worker {
    private begun = 0;

    override postMessage(message: Request | object): void {
      const [id, command] = Array.isArray(message) ? (message as Request) : [];
      if (command === 'begin') this.begun = performance.now();
      if (command === 'commit') this.countUntil(id, this.begun);
      super.postMessage(message);
    }

    private countUntil(commit: number | undefined, begun: number): void {
      const count = ({ data: [id] }: MessageEvent<Request>): void => {
        if (id !== commit) return;
        this.removeEventListener('message', count);
        total += performance.now() - begun;
      };
      this.addEventListener('message', count);
    }
  };
  return () => total;
}
