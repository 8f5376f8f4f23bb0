import { attribute } from '../../../shell/template-helpers';
import type { AnswerRecord, FormElement } from '../../types';
import { fieldType } from '../field-type';

/** The stored address is already what the setting chose when the place was picked. */
const known = ['default', 'site', 'siteaddress'];

export const formCRMLocation = fieldType({
  type: 'formCRMLocation',
  shown({ content }: FormElement, answer?: AnswerRecord): string {
    content.displaySetting ??= 'default';
    const address = (answer?.value as { primaryAddress?: unknown } | undefined)?.primaryAddress;
    if (address == null) return '';
    return attribute('value', known.includes(String(content.displaySetting)) ? address : '');
  },
});
