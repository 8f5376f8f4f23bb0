/*
 * Defines the location field without a picker or templates: its empty answer, the values it
 * yields, the check for a missing address and the text for its input. `setValue` only finds the
 * field's container and passes the place on to the `setData` registered for this type.
 */
import type { Id } from '../../../core/values';
import { attribute } from '../../../shell/template-helpers';
import { answerTo } from '../../answers/answer-at';
import { lacksEntries } from '../../answers/missing';
import { containerOf } from '../../instances/containers';
import { openForm } from '../../open-form';
import type { AnswerRecord, FormElement, RepeatIndex } from '../../types';
import type { Asked } from '../field-type';
import { fieldType } from '../field-type';

/** The stored address is already what the setting chose when the place was picked. */
const known = ['default', 'site', 'siteaddress'];

interface LocationValue {
  id?: Id;
  primaryAddress?: string;
  siteName?: string;
}

const noLocation = (): Partial<AnswerRecord> => ({ value: { primaryAddress: '', id: 0 } });

function displayText(
  { siteName = '', primaryAddress = '' }: LocationValue,
  setting: unknown,
): string {
  if (setting === 'site') return siteName;
  // Site "Depot" with address "1 Main St" gives "Depot - 1 Main St" under 'siteaddress'. Without a
  // site name the address stands alone, with no dash before it.
  return setting === 'siteaddress' && siteName ? `${siteName} - ${primaryAddress}` : primaryAddress;
}

export const formCRMLocation = fieldType({
  type: 'formCRMLocation',
  empty: { prefilled: noLocation, touched: noLocation },
  values(asked: Asked<LocationValue>): unknown[] {
    const location = answerTo(asked);
    if (asked.full) return [displayText(location, asked.element.content.displaySetting)];
    // An answer without a place counts as 0, so the list has one entry either way.
    return [location.id || 0];
  },
  missing: lacksEntries('primaryAddress', 'Please do not leave address empty.'),
  operations: {
    setValue(id: Id, repeatIndex: RepeatIndex, location: object): void {
      const container = containerOf(id, repeatIndex);
      // Nothing happens while the field has no container or no `setData` is registered.
      if (container) openForm.objects.formCRMLocation.setData?.(container, location);
    },
  },
  shown({ content }: FormElement, answer?: AnswerRecord): string {
    content.displaySetting ??= 'default';
    const address = (answer?.value as { primaryAddress?: unknown } | undefined)?.primaryAddress;
    // No address means no attribute at all, which differs from an address that is empty text.
    if (address == null) return '';
    return attribute('value', known.includes(String(content.displaySetting)) ? address : '');
  },
});
