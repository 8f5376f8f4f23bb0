interface Waiting {
  timer: ReturnType<typeof setTimeout>;
  run(): void;
}

const waiting = new Map<Element, Map<string, Waiting>>();

/** Companies let answers set each other off. A chain as long as this goes in a circle. */
const LONGEST_CHAIN = 50;

/** How many runs, each set off by the one before, have led to the one that is on. */
let chain = 0;

export const goesInCircles = (): boolean => chain > LONGEST_CHAIN;

/** Whatever runs later goes on with the chain in which it was asked for. */
export function chained(run: () => void): () => void {
  const place = chain + 1;
  return () => {
    const before = chain;
    chain = place;
    try {
      run();
    } finally {
      chain = before;
    }
  };
}

/**
 * Runs an action with the node when the node has been quiet under that key: a burst of calls runs
 * it once, after the last. Under one key actions replace each other's pending run.
 */
export function exec<Node extends Element>(
  node: Node,
  action: (node: Node) => unknown,
  delay?: number | null,
  key?: string | null,
): void {
  const ofNode = waiting.get(node) ?? new Map<string, Waiting>();
  waiting.set(node, ofNode);
  const name = key ?? 'execT';
  clearTimeout(ofNode.get(name)?.timer);
  const run = chained(() => {
    ofNode.delete(name);
    if (ofNode.size === 0) waiting.delete(node);
    action(node);
  });
  ofNode.set(name, { timer: setTimeout(run, delay ?? 25), run });
}

/** One answer sets off the next, a few times over. Some go in circles. */
const MOST_ROUNDS = 10;

/**
 * Runs at once whatever is pending. Before a form is saved or left, so that the last thing typed is
 * among its answers.
 */
export function runPending(): void {
  for (let round = 0; waiting.size > 0 && round < MOST_ROUNDS; round += 1) {
    const runs = [...waiting.values()].flatMap((ofNode) => [...ofNode.values()]);
    for (const { timer, run } of runs) {
      clearTimeout(timer);
      try {
        run();
      } catch (error) {
        reportError(error);
      }
    }
  }
}
