/*
 * Turns one document record into the bytes of a sheet. The record's type picks the heading and the
 * labels, then `sheetOf` fills a single `Paper` in reading order: facts, title and summary, items,
 * sums, notes and terms. The helpers write to that same paper and return nothing, so moving a call
 * moves its part of the sheet.
 */
import { dayInWords, type Entry } from './entries.ts';
import { written } from './money.ts';
import { bold, type Cell, Paper, WIDTH } from './paper.ts';
import { documentKind } from './sample/accounts.ts';

/** What a document of each kind is called, whom it is for, and what its last day stands for. */
const kinds: Record<string, [title: string, client: string, lastDay: string]> = {
  [documentKind.invoice]: ['Tax invoice', 'Bill to', 'Due'],
  [documentKind.quote]: ['Quote', 'For', 'Valid until'],
  [documentKind.expense]: ['Purchase order', 'Supplier', 'Due'],
};

/**
 * An entity that is not listed stays as written, such as `&quot;`. Decoding comes after the tags
 * are stripped, so a typed `&lt;b&gt;` survives as `<b>`.
 */
const characters: Record<string, string> = { nbsp: ' ', lt: '<', gt: '>', amp: '&' };

/** The words of a text that the editor keeps with its formatting. */
const plain = (markup: unknown): string =>
  String(markup ?? '')
    .replace(/<br>|<\/(p|div|li|h\d)>/g, '\n')
    .replace(/<[^>]*>/g, '')
    .replace(/&(\w+);/g, (entity, name) => characters[name] ?? entity)
    .trim();

/** A quote, invoice or purchase order as the company sends it. */
export async function sheetOf(document: Entry): Promise<Uint8Array<ArrayBuffer>> {
  const [title, client, lastDay] = kinds[String(document.type)] ?? [];
  const paper = await Paper.titled(`${title} ${document.invoicenumber}`);
  const facts = [
    ['Date', dayInWords(document.invoicedate)],
    [lastDay, dayInWords(document.expectedpaydate)],
    ['Reference', document.reference],
    [client, document.billingname],
    ['Address', document.addressto],
  ];
  // A fact without a value drops its whole row, label included.
  for (const [name, fact] of facts)
    if (fact)
      paper.row([
        [name, 80],
        [fact, WIDTH - 80],
      ]);
  paper.gap();
  paper.paragraph(document.title, bold);
  paper.paragraph(plain(document.summary));
  writeItems(paper, document);
  writeSums(paper, document);
  paper.gap();
  paper.paragraph(document.pdfnotes);
  paper.paragraph(plain(document.terms));
  return paper.finished();
}

function writeItems(paper: Paper, { lineitems }: Entry): void {
  // Three figure columns of 80 take 240, and the description gets the rest of the width.
  const write = ([description, ...figures]: unknown[], font?: string): void => {
    paper.row(
      [[description, WIDTH - 240], ...figures.map((figure): Cell => [figure, 80, 'right'])],
      font,
    );
    paper.rule();
  };
  write(['Description', 'Quantity', 'Price', 'Amount'], bold);
  for (const item of Object.values(lineitems as Record<string, Entry>)) {
    const { description, quantity, unitamount, discount, amount } = item;
    // The text "0" is truthy, hence `Number`. A discount of "10" adds a second line, "Less 10 %";
    // "0" or an empty one adds none.
    const less = Number(discount) ? `\nLess ${discount} %` : '';
    write([`${description}${less}`, quantity, written(unitamount), written(amount)]);
  }
}

function writeSums(paper: Paper, { subtotal, tax, total, amountpaid, currency }: Entry): void {
  const write = (name: string, amount: unknown, font?: string): void =>
    paper.row(
      [
        [name, WIDTH - 80, 'right'],
        [written(amount), 80, 'right'],
      ],
      font,
    );
  write('Subtotal', subtotal);
  write('GST', tax);
  write(`Total ${currency}`, total, bold);
  // With nothing paid the sums end at the total. With 500 paid of 1595, two more rows show 500 and
  // the 1095 still due.
  if (!Number(amountpaid)) return;
  write('Paid', amountpaid);
  write(`Amount due ${currency}`, Number(total) - Number(amountpaid), bold);
}
