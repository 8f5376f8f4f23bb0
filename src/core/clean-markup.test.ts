/*
 * Feeds markup to the two cleaners and compares the exact text that comes back, including the
 * order of attributes. cleanMarkup keeps bare formatting, while cleanMessage also keeps looks and
 * merge fields.
 */
import { expect, it } from 'vitest';
import { cleanMarkup, cleanMessage } from './clean-markup';

// A row with undefined for its result expects the markup back unchanged, through the default of
// `cleaned`. In the row with `&#10;` the parser turns that into a line break inside the address;
// no allowed scheme matches, so href goes and no target is added.
it.each([
  ['formatting', '<p>Wear <b>gloves</b><br>now</p><ul><li>one</li></ul>', undefined],
  ['plain text', 'a &lt; b', undefined],
  ['handlers', '<b onclick="steal()" class="x" id="y" data-z="1">hi</b>', '<b>hi</b>'],
  ['scripts and styles', 'a<script>steal()</script><style>*{color:red}</style>b', 'ab'],
  ['forms', '<form action="/x"><input name="a">name</form>', 'name'],
  ['pictures', '<img src="x" onerror="steal()">after', 'after'],
  ['script links', '<a href="java&#10;script:steal()">go</a>', '<a>go</a>'],
  ['links into the page', '<a href="/index.html">go</a>', '<a>go</a>'],
  [
    'links',
    '<a href="https://a.example/?b=1" target="_self">go</a>',
    '<a href="https://a.example/?b=1" target="_blank" rel="noopener noreferrer">go</a>',
  ],
])('%s', (_, markup, cleaned = markup) => {
  expect(cleanMarkup(markup)).toBe(cleaned);
});

// Classes are sifted one by one: of "popup-close label-success" only the second stays.
it.each([
  [
    'looks',
    '<p style="color: red;">a<img src="https://a.example/logo.png" width="80"></p>',
    undefined,
  ],
  [
    'merge fields',
    '<label contenteditable="false" class="label" tvl="job" var="title"></label>&nbsp;',
    undefined,
  ],
  [
    'links with a merge field',
    '<a href="{{inv:invoiceURL}}">Pay</a>',
    '<a href="{{inv:invoiceURL}}" target="_blank" rel="noopener noreferrer">Pay</a>',
  ],
  [
    'what acts',
    '<img src="x" onerror="steal()"><style>*{}</style><script>steal()</script>',
    '<img src="x">',
  ],
  [
    'what passes for a control of the app',
    '<b id="emailpopupTo" class="popup-close label-success" data-x="1">a</b><input name="to">',
    '<b class="label-success">a</b>',
  ],
])('a message keeps its looks and fields and nothing else: %s', (_, markup, cleaned = markup) => {
  expect(cleanMessage(markup)).toBe(cleaned);
});
