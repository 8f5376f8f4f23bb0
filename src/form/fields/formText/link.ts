import { inAppBrowser } from '../../../platform/in-app-browser';
import { openForm } from '../../open-form';
import { inputOf } from './input';
import { answerIn } from './shown';

const otherScheme = /^(?!https?:)[a-z][\w+.-]*:/i;

/** Opens the text of a field as a web page. An address that would do anything else is none. */
export function openLink(node: HTMLElement): void {
  const { id, repeatedCount } = openForm.getElement(node);
  const input = inputOf(id, repeatedCount);
  const text = input && answerIn(input).text;
  // What a copied link has encoded already stays as it is.
  const address = encodeURI(text ?? '').replace(/%25(?=[\da-f]{2})/gi, '%');
  if (address && !otherScheme.test(address)) inAppBrowser.show(address);
}
