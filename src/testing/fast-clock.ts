import { vi } from 'vitest';

let ticking: ReturnType<typeof setInterval> | undefined;

/** Rests and pauses pass ten times as fast; the network keeps its own time. */
export const fastClock = {
  start(): void {
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
    fastClock.goOn();
  },
  /** From now on the test itself lets time pass. */
  stop(): void {
    clearInterval(ticking);
  },
  goOn(): void {
    ticking = setInterval(() => vi.advanceTimersByTime(50), 5);
  },
  end(): void {
    fastClock.stop();
    vi.useRealTimers();
  },
};
