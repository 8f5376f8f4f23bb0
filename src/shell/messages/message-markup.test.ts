/*
 * Checks how prepared texts become composer markup: a table of texts goes through
 * `sendConvertToHTML` and is compared as whole strings, and one string of character references
 * goes through `decodeHTML`.
 */
import { expect, it } from 'vitest';
import { decodeHTML, sendConvertToHTML } from './message-markup';

/**
 * The attributes stand in the order in which the code sets them, with the style last, since whole
 * strings are compared. The group `inv` has no colour, hence the switch.
 */
const chip = (group: string, name: string, caption: string, coloured = true): string =>
  `<label contenteditable="false" class="label${coloured ? ' label-success' : ''}" tvl="${group}" var="${name}" style="display: inline;">${caption}</label>`;

it.each([
  ['a field', 'Hi {{user:name}}', `Hi ${chip('user', 'name', 'Sender’s Full Name')}`],
  ['a prefix', '{{crm:crm_billingEmail}}', chip('crm', 'billingEmail', 'Billing Email')],
  ['no caption', '{{job:a:b}}', chip('job', 'a:b', '')],
  ['an invoice', '{{inv:amount}}', chip('inv', 'amount', 'Invoice/Quote Amount', false)],
  [
    'the same twice',
    '<p>{{job:title}}{{job:title}}</p>',
    `<p>${chip('job', 'title', 'Job Title').repeat(2)}</p>`,
  ],
  [
    'a group that stands in no line',
    '{{variable:gate}}',
    '<label contenteditable="false" class="label label-success" tvl="variable" var="gate"></label>',
  ],
  [
    'a chip of before',
    '<label contenteditable="false" class="label label-danger" tvl="job" var="title">Old</label>',
    chip('job', 'title', 'Job Title'),
  ],
  ['no field', '{{}} {one} {{\n}}', '{{}} {one} {{\n}}'],
  ['a script', '{{user:<img src="x" onerror="steal()">}}', '{{user:<img src="x">}}'],
])('shows merge fields as chips, with room to write on: %s', (_, text, shown) => {
  expect(sendConvertToHTML(text)).toBe(`${shown}&nbsp;`);
});

it('reads character references once and leaves the rest alone', () => {
  // `&amp;lt;` becomes `&lt;` and goes no further, because one pass replaces each match once.
  // `&copy=2` lacks the semicolon that the pattern asks for.
  expect(decodeHTML('&lt;b&gt; &#39;a&#x27; &amp;lt; <i> ?a=1&copy=2 &nosuch;')).toBe(
    `<b> 'a' &lt; <i> ?a=1&copy=2 &nosuch;`,
  );
});
