/*
 * Works outward from an element to its parent and unfolds the accordion heads there. Scrolling
 * comes last, when the containers around the instance have been opened.
 */
import type { Id } from '../../core/values';
import { showSection } from '../../shell/collapsible-sections';
import { parentIndex } from '../answers/answer-at';
import { repeatsOf } from '../fields/field-type';
import { containerOf } from '../instances/containers';
import { parentOf } from '../instances/repeats';
import type { RepeatIndex } from '../types';

/** Opens whatever an instance is folded away in, and brings it into sight. */
export function scrollToInstance(id: Id, repeatIndex: RepeatIndex): void {
  const parent = parentOf(id);
  if (!parent) return;
  const repeats = repeatsOf(parent);
  if (repeats) {
    // In a repeating parent the full index names one repeat, while the parent's own container goes
    // by the index around it. The parent and the section above it are therefore opened at
    // `around`.
    const around = parentIndex(repeatIndex);
    repeats.show?.(parent.id, around, repeatIndex);
    openHeadsIn(parent.id, around);
    openHeadsIn(parentOf(parent.id)?.id ?? 0, around);
  } else {
    openHeadsIn(parent.id, repeatIndex);
  }
  containerOf(id, repeatIndex)?.scrollIntoView({ behavior: 'smooth' });
}

function openHeadsIn(id: Id, repeatIndex: RepeatIndex): void {
  for (const head of containerOf(id, repeatIndex)?.querySelectorAll('.qv-accordion-item') ?? []) {
    showSection(head, true);
  }
}
