/** All work under any lock. */
const running = new Set<Promise<unknown>>();

/** Settles once what has begun by now has ended. */
export const workEnded = (): Promise<unknown> => Promise.allSettled(running);

/** Lets work on the same files run one after another, in the order asked for, and all other work beside it. */
export class KeyedLock {
  private readonly held = new Set<{ paths: readonly string[]; ended: Promise<unknown> }>();

  /** A folder's path stands for all that lies in it, the path "" for everything. */
  async run<Result>(paths: readonly string[], work: () => Promise<Result>): Promise<Result> {
    const before = [...this.held].filter((held) =>
      held.paths.some((path) => paths.some((own) => overlap(own, path))),
    );
    const result = Promise.allSettled(before.map(({ ended }) => ended)).then(work);
    const held = { paths, ended: result };
    this.held.add(held);
    running.add(result);
    try {
      return await result;
    } finally {
      this.held.delete(held);
      running.delete(result);
    }
  }
}

const overlap = (one: string, other: string): boolean => liesIn(one, other) || liesIn(other, one);

const liesIn = (path: string, folder: string): boolean =>
  folder === '' || `${path}/`.startsWith(`${folder}/`);
