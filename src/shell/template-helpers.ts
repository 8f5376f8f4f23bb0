/** What any text template can call. The form engine adds the helpers that draw a form. */
import Handlebars from 'handlebars/runtime';
import { type ContactDetail, detailText } from '../api/db/crm/contact-details';
import { holdsFor } from '../core/expressions/compare';
import { attrEncode, beginning } from '../core/text';
import { myNS } from '../namespace';
import { companyFlags } from '../records/permissions';
import { telephoneLink } from './contacts/telephone-link';

// biome-ignore lint/suspicious/noExplicitAny: each helper states what its templates hand over.
export type MarkupHelper = (...given: any[]) => string;

/**
 * Registers helpers that give markup. It goes into the page as it is: they encode whatever they put
 * into it themselves.
 */
export function registerMarkupHelpers(helpers: Record<string, MarkupHelper>): void {
  for (const [name, helper] of Object.entries(helpers)) {
    Handlebars.registerHelper(name, (...given: unknown[]) => {
      given.pop(); // a record of the template engine
      return new Handlebars.SafeString(helper(...given));
    });
  }
}

/** Text as it may stand in markup, whatever kind of value it comes from. */
export const encoded = (value: unknown): string => attrEncode(String(value ?? ''));

export const attribute = (name: string, value: unknown): string => `${name}="${encoded(value)}"`;

/** An attribute, or with `raw` only its encoded text. */
export const encAttr = (name: string, text: unknown, raw: unknown = false): string =>
  raw === false || raw === 'false' ? attribute(name, text) : encoded(text);

/** Text of several lines. The first argument is there for the templates' sake. */
export const encAttrnlbr = (_name: unknown, text: unknown): string =>
  encoded(text).replaceAll('\n', '\n<br />');

/** An attribute for each member of a record. */
export const spreadProps = (record?: object | null, prefix?: unknown): string =>
  Object.entries(record ?? {})
    .map(([name, value]) => attribute(`${prefix || 'data-'}${name}`, value))
    .join(' ');

registerMarkupHelpers({ encAttr, encAttrnlbr, spreadProps, telephoneLink });

type Block = Handlebars.HelperOptions;

Handlebars.registerHelper({
  /** A contact detail as people read it. */
  detailText: (detail: ContactDetail): string => detailText(detail),

  beginning: (text: unknown): string => beginning(String(text ?? '')),

  /** A block for companies that have a feature, by its name in `myNS.companyFlags`. */
  companyFlags(this: unknown, name: string, block: Block): string {
    const flag = (myNS.companyFlags as Record<string, number>)[name];
    return flag && companyFlags(flag) ? block.fn(this) : block.inverse(this);
  },

  /** A block for records of which a comparison holds: `this.status == 2 && this.open`. */
  js_compare(this: unknown, comparison: string, block: Block): string {
    return holdsFor(this, comparison) ? block.fn(this) : block.inverse(this);
  },
});
