/**
 * Holds the sample news in the two shapes that a reader of it must handle: `body`, a list of typed
 * blocks put together by these helpers, and `legacyContent`, a single string of HTML. An article
 * here has one or the other, and `destinations` names where it belongs. One of them has no
 * summary, so that field can't be relied on.
 */
const text = (words: string, marks: string[] = []) => ({ _type: 'span', text: words, marks });

/**
 * `more` comes last, so it can add list fields or replace the empty `markDefs`, which a block with
 * a link needs.
 */
const block = (
  key: string,
  children: ReturnType<typeof text>[],
  more: Record<string, unknown> = {},
) => ({ _type: 'block', _key: key, style: 'normal', markDefs: [], children, ...more });

/**
 * A span is linked by carrying this key among its marks, as 'l' does below; the definition has to
 * be in the same block's `markDefs`. Marks such as 'strong' need no definition.
 */
const link = (key: string, href: string) => ({ _key: key, _type: 'link', href });

/** What is new, as the company's content service holds it. */
export const articles = [
  {
    _id: 'faster-photos',
    title: 'Photos that travel faster',
    summary: 'Choose how large your photos are.',
    publishedAt: '2026-11-20T09:00:00Z',
    destinations: ['app'],
    body: [
      block('a', [
        text('Large photos take a while on a weak line. Under '),
        text('Settings', ['strong']),
        text(', "Photos", you decide how large they are.'),
      ]),
      {
        _type: 'image',
        _key: 'b',
        alt: 'A tap before its repair',
        asset: { _ref: 'image-tapbefore-500x200-jpg' },
      },
      block('c', [text('Quality 80 is plenty for most work.')], { listItem: 'bullet', level: 1 }),
      block('d', [text('1280 by 960 shows every screw.')], { listItem: 'bullet', level: 1 }),
      block('e', [text('See also '), text('what to do when the app is slow', ['l']), text('.')], {
        markDefs: [link('l', '/article/slow-app')],
      }),
      { _type: 'button', _key: 'f', url: 'https://quillaven.example/photos', text: 'Read more' },
    ],
  },
  {
    _id: 'slow-app',
    title: 'When the app is slow',
    summary: 'Tools that put a phone right.',
    publishedAt: '2026-10-02T09:00:00Z',
    destinations: ['app', 'web'],
    legacyContent:
      '<p>Open <b>Help</b>, then <b>Troubleshooting</b>. Forms that you have saved stay on your phone.</p><p>Or call us: <a href="tel:+61255501190">02 5550 1190</a></p>',
  },
  {
    _id: 'office-only',
    title: 'New reports in the office',
    publishedAt: '2026-12-01T09:00:00Z',
    destinations: ['web'],
    legacyContent: '<p>Two reports are new.</p>',
  },
];
