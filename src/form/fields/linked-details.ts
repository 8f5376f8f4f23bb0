/** Contact details of a client or a place, copied into the fields that the company has linked to them. */
import { type ContactDetail, detailText } from '../../api/db/crm/contact-details';
import { dateFormat } from '../../core/dates';
import { type Id, isSetId } from '../../core/values';
import { detailsRepeat } from '../answers/flags';
import { parentOf } from '../instances/repeats';
import { openForm } from '../open-form';
import type { RepeatIndex, Settings } from '../types';
import { isRepeating } from './field-type';

export type Detail = Pick<ContactDetail, 'type' | 'value'> & Partial<ContactDetail>;

export interface LinkSettings extends Settings {
  /** Names of details to the elements that show them. */
  links?: Record<string, Id>;
}

/** Their numbers go without the calling code. */
const SHORT = ['Mobile', 'Phone', 'Fax'];

function textOf(detail: Detail): string {
  const { type, extra } = detail;
  const text = detailText(detail, dateFormat());
  return extra && !SHORT.includes(type) ? `${extra} ${text}` : text;
}

/** What none of the details is for is emptied: it would be somebody else's. */
export function CRMCacheDataToElement(
  id: Id,
  repeatIndex: RepeatIndex,
  { links }: LinkSettings,
  details: readonly Detail[],
): void {
  const linked = Object.entries(links ?? {}).filter(([, element]) => isSetId(element));
  const texts = new Map<string, string>();
  for (const detail of details) {
    const element = linked.find(([type]) => type === detail.type)?.[1];
    if (element !== undefined) texts.set(String(element), textOf(detail));
  }
  for (const [, element] of linked) {
    if (!texts.has(String(element))) texts.set(String(element), '');
  }
  const { setValue } = openForm.objects.formObject;
  const inputs = [...texts].flatMap(([element, text]) =>
    indexesFrom(id, repeatIndex, element).map((index) => setValue(element, index, text) || null),
  );
  for (const input of inputs) {
    // A lookup finds what else belongs to its new text.
    if (input?.matches('.formText-lookup')) {
      input.dispatchEvent(new CustomEvent('lookuptrigger', { bubbles: true }));
    }
  }
}

/** What stands in no repeated section fills every instance of a linked field. */
function indexesFrom(id: Id, repeatIndex: RepeatIndex, element: Id): RepeatIndex[] {
  const around = parentOf(id);
  const repeats = isRepeating(around) || detailsRepeat(around?.content.repeatable);
  return repeats ? [repeatIndex] : Object.keys(openForm.storeData[element] ?? {});
}
