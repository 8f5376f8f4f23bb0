import { runPool } from '../../core/pool';
import { isOn } from '../../core/values';
import { quillavenState } from '../../namespace';
import { lacksSignal } from '../network/server-address';

/** Between the end of one batch and the start of the next. */
const REST = 2500;

type Task = () => Promise<unknown>;

/**
 * Serves a queue batch by batch, with a rest after each and one timer at most. Off line and without
 * a signal everything stays in the queue.
 */
export class Poller {
  private timer?: ReturnType<typeof setTimeout>;
  private isServing = false;

  constructor(
    /** How many tasks make a batch; all of them run at once. */
    public concurrent: number,
    /** Takes at most so many tasks off the queue. */
    private readonly takeBatch: (size: number) => Task[],
  ) {}

  /** Runs a batch now. It ends with its first failure, while the others go on by themselves. */
  async serve(): Promise<void> {
    // The batch that is under way brings the next one.
    if (this.isServing) return;
    this.isServing = true;
    try {
      const isOffline = isOn(quillavenState.offlineMode) || lacksSignal();
      const size = isOffline ? 0 : this.concurrent;
      await runPool(this.takeBatch(size), size);
    } catch {
      // Whoever queued a task hears of its failure.
    } finally {
      this.isServing = false;
      this.resume();
    }
  }

  pause(): void {
    clearTimeout(this.timer);
  }

  resume(): void {
    clearTimeout(this.timer);
    this.timer = setTimeout(() => this.serve(), REST);
  }
}
