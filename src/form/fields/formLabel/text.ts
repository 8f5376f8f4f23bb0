/** Template helpers for the text of a label, which the company has designed. */
import { cleanLabel } from '../../../core/clean-markup';
import { type Id, isAsked } from '../../../core/values';
import { attribute } from '../../../shell/template-helpers';
import { variable } from '../../answers/variable';
import type { Settings } from '../../types';
import { hookMention } from './mentions';

export function formLabelHelper({ bold, fontSize }: Settings): string {
  const weight = isAsked(bold) ? 'font-weight: bold;' : '';
  return attribute('style', fontSize ? `${weight}font-size: ${fontSize}` : weight);
}

/** The label's markup. Variables are filled in; answers come with the first refresh. */
export function formLabelStyler(labelID: Id, text: string): string {
  const label = cleanLabel(String(text ?? '').replaceAll('\n', '<br />'));
  for (const mention of label.querySelectorAll<HTMLElement>('.mention')) {
    const { id = '' } = mention.dataset;
    hookMention(id, labelID);
    mention.textContent = variable(id);
  }
  return label.innerHTML;
}
