import type { Id } from '../../../core/values';
import { openForm } from '../../open-form';
import type { Instance } from '../../types';

/** What a new photo is tagged with: texts of the company's, and answers to the elements in brackets. */
export function defaultTags({ id, repeatedCount }: Instance): Record<string, string> {
  const wanted = openForm.formFlat[id]?.content.defaultTags as string[];
  const tags = wanted.flatMap((text) => {
    const tag = text.trim();
    if (!/^\[.*\]$/s.test(tag)) return tag;
    const other: Id | undefined = openForm.formAssoc[tag.slice(1, -1)];
    return other === undefined ? [] : openForm.objects.formObject.getValue(other, repeatedCount);
  });
  return Object.fromEntries(tags.map((tag) => [String(tag), String(tag)]));
}
