import { isSetId } from '../../core/values';
import type { Links } from '../types';

/** Enters that a change of one element goes on to another; 0 names none. */
export function link(links: Links, from: unknown, to: unknown): void {
  if (!isSetId(from) || !isSetId(to)) return;
  links[from] ??= {};
  links[from][to] = to;
}
