import { type Pending, schedule } from '../effects';
import { leaveField } from './leave-field';

const waiting = new WeakMap<Element, Map<string, Pending>>();

/**
 * Debounces an action by node and key: a burst of calls runs it once, after the last. Under one key
 * actions replace each other's pending run.
 */
export function exec<Node extends Element>(
  node: Node,
  action: (node: Node) => unknown,
  delay?: number | null,
  key?: string | null,
): void {
  const ofNode = waiting.get(node) ?? new Map<string, Pending>();
  waiting.set(node, ofNode);
  const name = key ?? 'execT';
  ofNode.get(name)?.cancel();
  ofNode.set(
    name,
    schedule(delay ?? 25, () => void action(node)),
  );
}

/** Drops what is pending for fields that are taken away together with their answers. */
export function forget(inside: Element): void {
  // A field that goes while somebody is in it would tell its text again.
  if (inside.contains(document.activeElement)) leaveField();
  for (const node of inside.querySelectorAll('*')) {
    for (const { cancel } of waiting.get(node)?.values() ?? []) cancel();
  }
}
