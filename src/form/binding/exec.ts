type Timer = ReturnType<typeof setTimeout>;

const pending = new WeakMap<Element, Map<string, Timer>>();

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
  const timers = pending.get(node) ?? new Map<string, Timer>();
  pending.set(node, timers);
  const name = key ?? 'execT';
  clearTimeout(timers.get(name));
  timers.set(
    name,
    setTimeout(() => action(node), delay ?? 25),
  );
}
