import createPurifier from 'dompurify';

const purifier = createPurifier(window);

// The page is never left, so a link opens elsewhere.
purifier.addHook('afterSanitizeAttributes', (element) => {
  if (!element.hasAttribute('href')) return;
  element.setAttribute('target', '_blank');
  element.setAttribute('rel', 'noopener noreferrer');
});

// Classes belong to the app's own controls; only those of a merge field's chip and of a mention mean
// something in a text.
purifier.addHook('uponSanitizeAttribute', (_element, attribute) => {
  if (attribute.attrName !== 'class') return;
  attribute.attrValue =
    attribute.attrValue.match(/(?<!\S)(label(-\w+)?|mention)(?!\S)/g)?.join(' ') ?? '';
  attribute.keepAttr = attribute.attrValue !== '';
});

/**
 * Markup that came from outside, reduced to plain formatting: paragraphs, headings, lists, emphasis,
 * line breaks and links. Text that is meant to be plain text doesn't belong here; templates escape it.
 */
export function cleanMarkup(markup: string): string {
  return purifier.sanitize(markup, plain);
}

const plain = {
  ALLOWED_TAGS:
    'p div span br hr h1 h2 h3 h4 h5 h6 ul ol li blockquote b strong i em u s small sub sup a'.split(
      ' ',
    ),
  ALLOWED_ATTR: ['href'],
  ALLOW_ARIA_ATTR: false,
  ALLOW_DATA_ATTR: false,
  ALLOWED_URI_REGEXP: /^(?:https?:|mailto:|tel:|sms:)/i,
};

/** Where a text that is read in the app may lead people. */
export const READING_LINKS = /^(?:https?:|mailto:|tel:)/i;

/** An article: the same with tables and pictures. */
export function cleanArticle(markup: string): string {
  return purifier.sanitize(markup, {
    ...plain,
    ALLOWED_TAGS: [...plain.ALLOWED_TAGS, ...'img table thead tbody tr th td'.split(' ')],
    ALLOWED_ATTR: ['href', 'src', 'alt', 'colspan', 'rowspan'],
    ALLOWED_URI_REGEXP: READING_LINKS,
  });
}

/** Designed text keeps its looks: styles, tables, pictures. What could act or pass for a control of the app goes. */
const designed = {
  USE_PROFILES: { html: true },
  FORBID_ATTR: ['id', 'name'],
  FORBID_TAGS: ['style', 'form', 'input', 'select', 'textarea', 'button', 'audio', 'video'],
  ALLOW_ARIA_ATTR: false,
  ALLOW_DATA_ATTR: false,
};

/** The text of an e-mail or SMS, with the chips of its merge fields. */
export function cleanMessage(markup: string): string {
  return purifier.sanitize(markup, {
    ...designed,
    ADD_ATTR: ['contenteditable', 'tvl', 'var'],
    ADD_URI_SAFE_ATTR: ['tvl', 'var'],
  });
}

/** The text of a form's label in an element of its own, with its mentions: `class="mention" data-id="…"`. */
export function cleanLabel(markup: string): HTMLElement {
  const label = document.createElement('div');
  label.innerHTML = purifier.sanitize(markup, { ...designed, ADD_ATTR: ['data-id'] });
  return label;
}

/** Without the rules above, which are about the app's own page. */
const plainPurifier = createPurifier(window);

/** Whether markup from outside holds nothing that acts by itself or when it is touched. */
export function isHarmless(markup: string): boolean {
  plainPurifier.sanitize(markup, {
    USE_PROFILES: { html: true },
    ADD_ATTR: ['contenteditable', 'target', 'tvl', 'var'],
  });
  return plainPurifier.removed.length === 0;
}
