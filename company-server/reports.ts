/*
 * Turns a form's definition into report templates: HTML pages that still carry `tvl` attributes
 * and square-bracket markers for whatever fills them in. `reportsOf` flattens the sections and
 * builds the whole page once per copy, handing a different list of rules down through `sectionOf`
 * to the row builders. `rowsOf` picks the builder by element type, and `line` serves the types it
 * doesn't list. Some builders ignore the rules they get, so a new rule reaches just the rows that
 * pass it on to `unless`.
 */
import { company } from './sample/company.ts';
import type { Definition, Element } from './sample/forms/kit.ts';

/** Makes the rows of a report for one element. `rules` say when an answer is left out. */
type Rows = (element: Element, rules: string[]) => string;

/**
 * The result stands in attributes quoted with apostrophes, so an apostrophe in a name or an option
 * would end the attribute early. JSON's own double quotes can stay.
 */
const json = (value: unknown): string => JSON.stringify(value).replaceAll("'", '&#39;');

/**
 * Pairs each rule with the element's name: `isInvisible` and `noAnswer` for `work` become
 * [["isInvisible","work"],["noAnswer","work"]].
 */
const unless = (name: string, rules: string[]): string =>
  `tvl="condition" remove_if='${json(rules.map((rule) => [rule, name]))}'`;

/**
 * `more` follows the closing quote directly, so it has to begin with a space.
 */
const answer = (name: string, more = ''): string => `<span tvl="variable" var="${name}"${more}/>`;

/**
 * The default of `shown` may use `name` because parameters are bound from left to right.
 */
const line = ({ name, content }: Element, rules: string[], shown = answer(name)): string =>
  `<tr ${unless(name, rules)}><th width="240">${content.question}</th><td>${shown}</td></tr>`;

const wide = ({ name, content }: Element, rules: string[], shown: string): string =>
  `<tr ${unless(name, rules)}><td colspan="2"><h3>${content.question}</h3>${shown}</td></tr>`;

/** Every option has its box, as on the paper that the form took over from. */
const boxes: Rows = (element, rules) => {
  const { value = {}, choiceType, allowOther } = element.content;
  const options = Object.values(value as Record<string, { item: string }>).map(({ item }) => item);
  // Without options there is nothing to tick, and a dropdown prints its answer as text.
  if (options.length === 0 || choiceType === 'dropdown') return line(element, rules);
  // `option` goes into the function's arguments and `words` onto the paper; they differ just for
  // `__OTHER__`, which prints as "Other".
  const box = (option: string, words = option): string =>
    `<label><input type="checkbox" disabled tvl="function"
      function='${json(['value', 'checkIfChecked', element.name, option])}'/> ${words}</label>`;
  const other = allowOther === '1' ? box('__OTHER__', 'Other') : '';
  return line(element, rules, options.map((option) => box(option)).join(' ') + other);
};

/**
 * Takes no notice of the caller's rules and sets `noPhoto` alone, so the row is the same in both
 * copies.
 */
const photos: Rows = (element) => {
  const rows = json(['value', 'flattenImages', element.name, 3]);
  const photo = '<td><img max-width="210" max-height="180"/></td>';
  const table = `<table class="photos"><tr tvl="function" function='${rows}'>${photo}</tr></table>`;
  return wide(element, ['noPhoto'], table);
};

/**
 * Heads and cells come from the same children in the same order, which keeps the columns in line.
 * The row has no condition, so it stays in both copies.
 */
const table: Rows = ({ name, content, children = [] }) => {
  const heads = children.map((child) => `<th>${child.content.question}</th>`);
  const cells = children.map((child) => `<td>${answer(child.name, ' max-width="120"')}</td>`);
  return `<tr><td colspan="2"><h3>${content.question}</h3><table class="form-table">
    <tr>${heads.join('')}</tr><tr tvl="each" objectname="${name}">${cells.join('')}</tr>
  </table></td></tr>`;
};

/** Of the types that aren't simply an answer beside its question. */
const rowsOf: Record<string, Rows> = {
  formMultiple: boxes,
  formPhoto: photos,
  formRow: table,
  formRepeatable: table,
  formAsset: table,
  // In the customer's copy `noSignature` replaces the whole list, `isInvisible` included; the
  // office's copy keeps the rules it was given.
  formSignature: (element, rules) =>
    line(
      element,
      rules.includes('noAnswer') ? ['noSignature'] : rules,
      answer(element.name, ' max-width="200"'),
    ),
  formCanvas: (element) => wide(element, ['noPhoto'], answer(element.name, ' max-width="640"')),
  formInlineImage: ({ name, content }) =>
    `<tr><td colspan="2"><h3>${content.question}</h3>
      <div tvl="variable" var="${name}"><img width="320"/></div></td></tr>`,
  // The value goes in as markup, so tags in a label take effect.
  formLabel: ({ content }) => `<tr><td colspan="2">${content.value}</td></tr>`,
  formPageSplit: () => '[action:newpage]',
  formLineSpace: () => '<tr><td colspan="2">&nbsp;</td></tr>',
  // They have nothing that could be printed.
  formGPS: () => '',
  formRecord: () => '',
  formAttachment: () => '',
  formPayment: () => '',
  formAssetItem: () => '',
};

/**
 * The company's colour is stored without its "#", so the rules add it.
 */
const style = `
  @page { size: A4; margin: 16mm; }
  body { font: 14px/1.4 "DejaVu Sans", Verdana, sans-serif; color: #1d2226; }
  h1 { margin: 0; font-size: 22px; color: #${company.colour}; }
  h2 { margin: 28px 0 6px; font-size: 16px; color: #${company.colour}; }
  h3 { margin: 6px 0; font-size: 14px; }
  table { border-collapse: collapse; }
  th, td { padding: 6px 8px 6px 0; border-bottom: 1px solid #d5d5d5; text-align: left; vertical-align: top; }
  label { margin-right: 14px; white-space: nowrap; }
  .form-table { width: 174mm; }
  .photos td { border: 0; }
  .head td { border: 0; vertical-align: middle; }
  .head td + td { text-align: right; color: #55606a; font-size: 12px; }
  #footer { position: fixed; bottom: 0; width: 174mm; padding-top: 12px; color: #55606a; font-size: 11px; }`;

const page = (title: string, body: string): string => `<!doctype html>
<html>
<head><title>${title}</title><style>${style}</style></head>
<body>
<div id="footer">
  <span tvl="company" var="name"/>, licence <span tvl="company" var="licence"/>.
  Printed on <span tvl="date"/> by <span tvl="user" var="firstName"/>.
</div>
<table class="form-table head"><tr>
  <td><h1>${title}</h1>[action:title]</td>
  <td><img src="[image:logo.png]" width="150"/><br/>No. [action:id]</td>
</tr></table>
${body}
</body>
</html>`;

type Section = Definition['header'][number]['subheader'][number];

/**
 * In a repeatable section the heading lies inside the `each` block too, so it is repeated together
 * with its table.
 */
const sectionOf = ({ name, content, question }: Section, rules: string[]): string => {
  const rows = question.map((element) => (rowsOf[element.objecttype] ?? line)(element, rules));
  const answers = `<h2>${content.value}</h2><table class="form-table">${rows.join('\n')}</table>`;
  return content.repeatable ? `<div tvl="each" objectname="${name}">${answers}</div>` : answers;
};

/**
 * The order counts: `reportsOf` takes the first title for the customer and the second for the
 * office.
 */
export const reportTitles = ['Customer copy', 'Office copy'] as const;

/** A form's report templates in one text. What nobody has answered is left out of the customer's. */
export function reportsOf(title: string, definition: Definition): string {
  // Sections of all headers end up in one list, so a header's own title isn't printed.
  const sections = definition.header.flatMap(({ subheader }) => subheader);
  const report = (...rules: string[]): string =>
    page(title, sections.map((section) => sectionOf(section, rules)).join('\n'));
  const [forCustomer, forOffice] = reportTitles;
  return `===REPORT===${forCustomer}\n${report('isInvisible', 'noAnswer')}
===REPORT===${forOffice}\n${report('isInvisible')}\n`;
}
