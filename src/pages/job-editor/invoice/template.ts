import { type Id, recordIn } from '../../../core/values';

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

const withLines = (lines: unknown, named: (line: Line) => Line): Line =>
  Object.fromEntries(Object.entries(lines ?? {}).map(([key, line]) => [key, named(line)]));

/** A job type's template in the words of the invoice editor. */
export function valuesOfType(template: string): Line {
  const { details, lineitems } = recordIn(template) as { details?: Line; lineitems?: unknown };
  return {
    taxtype: details?.taxType,
    currency: details?.currency,
    lineitems: withLines(lineitems, (line) => ({
      id: line.id,
      itemid: line.item,
      description: line.description,
      quantity: line.quantity,
      unitamount: line.unitAmount,
      taxtype: line.tax,
      code: '',
      accountcode: line.account,
      discount: line.discount,
    })),
  };
}

/** The series' own template in the same words. */
export function valuesOfTemplate(template: string): Line {
  const { data } = recordIn(template) as { data?: Line };
  if (!data) return {};
  return {
    taxtype: data.taxType,
    currency: data.currency,
    // Forms have them under the first name, documents under the second.
    pdfNotes: data.pdfNotes,
    pdfnotes: data.pdfNotes,
    lineitems: withLines(data.lineitems, (line) => ({
      id: line.id,
      itemid: line.itemid,
      description: line.description,
      quantity: line.quantity,
      unitamount: line.unitamount,
      discount: line.discount,
      taxtype: line.tax,
      accountcode: line.account,
      code: '',
    })),
  };
}
