/**
 * A form's reports, as their readers will have them. The company designs them as web pages; what is
 * marked in them is filled in from the open form.
 */

import { currentOpening } from '../../api/formsync/opening';
import { wait } from '../../core/wait';
import { processElements } from './elements';
import { sizeByAddress } from './pictures';
import { fillPlaceholders } from './placeholders';
import type { Report } from './report';

/** Tags that the template closes in themselves: `<span tvl="date"/>`. */
const CLOSED_TAG = /<([a-z][^\s/<>]*)(?=[\s/])((?:"[^"]*"|'[^']*'|[^"'<>])*?)\/>/gi;

/**
 * Web pages know no such tags: whatever follows one would end up inside it. The end of a line break
 * would be a second one.
 */
export const removeSelfClosingTags = (template: string): string =>
  template.replace(CLOSED_TAG, (_tag, name: string, attributes: string) =>
    /^br$/i.test(name) ? `<${name}${attributes}>` : `<${name}${attributes}></${name}>`,
  );

/** A page that has its pictures from the start is laid out once. Only slow ones come later. */
const PATIENCE = 100;

/**
 * Fills a template in from the form that is open. Nothing in the report runs or loads until it is put
 * into a page. Some pictures come a little later, and last until the signal ends.
 */
export async function process(template: string, until: AbortSignal): Promise<HTMLElement> {
  const opening = currentOpening();
  const text = await fillPlaceholders(removeSelfClosingTags(template), until);
  const container = document.implementation.createHTMLDocument().createElement('div');
  container.innerHTML = text;
  const footer = container.querySelector('#footer');
  if (footer) container.append(footer);
  const report: Report = {
    opening,
    until,
    pictures: [],
    processElements: (inside, repeatIndex = 0) => processElements(inside, repeatIndex, report),
  };
  report.processElements(container);
  sizeByAddress(container);
  await Promise.race([Promise.allSettled(report.pictures), wait(PATIENCE)]);
  return container;
}
