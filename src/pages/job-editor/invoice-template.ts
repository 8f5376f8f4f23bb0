import type { Id } from '../../core/values';

type Line = Record<string, unknown>;

/** The quote or invoice that each job of a series gets, as the editor's form has it in `invoiceData`. */
export interface InvoiceTemplate {
  /** 1 when the job type's own template is used. */
  jobtype?: Id;
  /** What is chosen under "Add Quote or Invoice". */
  invoiceType?: Id;
  data?: Record<string, unknown>;
}

/**
 * An invoice's lines come from the invoice editor, and from older templates, under that editor's names.
 * Templates keep them in lower case, and an item's id as `itemid`.
 */
export function templateLines(lines: object | null | undefined): Record<string, Line> {
  return Object.fromEntries(
    Object.entries(lines ?? {}).map(([key, line]) => [key, templateLine(line)]),
  );
}

function templateLine({ item, ...line }: Line): Line {
  const named =
    item === undefined ? line : 'itemid' in line ? { item, ...line } : { itemid: item, ...line };
  const members = Object.entries(named).map(([name, value]) => [name.toLowerCase(), value]);
  // Of two names that differ in case alone, the first one holds.
  return { ...Object.fromEntries(members), ...Object.fromEntries(members.reverse()) };
}

/** A template as the text that the editor's form keeps; one that is text already stays as it is. */
export function templateText(template: string | InvoiceTemplate): string {
  if (typeof template === 'string') return template;
  const { line, ...data } = template.data ?? {};
  if (!line || 'lineItems' in data) return JSON.stringify(template);
  return JSON.stringify({ ...template, data: { ...data, lineitems: templateLines(line) } });
}
