import createPurifier from 'dompurify';

const purifier = createPurifier(window);

// The page is never left, so a link opens elsewhere.
purifier.addHook('afterSanitizeAttributes', (element) => {
  if (!element.hasAttribute('href')) return;
  element.setAttribute('target', '_blank');
  element.setAttribute('rel', 'noopener noreferrer');
});

// Classes belong to the app's own controls; only those of a merge field's chip mean something in a text.
purifier.addHook('uponSanitizeAttribute', (_element, attribute) => {
  if (attribute.attrName !== 'class') return;
  attribute.attrValue = attribute.attrValue.match(/(?<!\S)label(-\w+)?(?!\S)/g)?.join(' ') ?? '';
  attribute.keepAttr = attribute.attrValue !== '';
});

/**
 * Markup that came from outside, reduced to plain formatting: paragraphs, headings, lists, emphasis,
 * line breaks and links. Text that is meant to be plain text doesn't belong here; templates escape it.
 */
export function cleanMarkup(markup: string): string {
  return purifier.sanitize(markup, {
    ALLOWED_TAGS:
      'p div span br hr h1 h2 h3 h4 h5 h6 ul ol li blockquote b strong i em u s small sub sup a'.split(
        ' ',
      ),
    ALLOWED_ATTR: ['href'],
    ALLOW_ARIA_ATTR: false,
    ALLOW_DATA_ATTR: false,
    ALLOWED_URI_REGEXP: /^(?:https?:|mailto:|tel:|sms:)/i,
  });
}

/**
 * The text of an e-mail or SMS. It keeps its looks (styles, tables, pictures) and the chips of its
 * merge fields, and loses whatever could act or pass for a control of the app.
 */
export function cleanMessage(markup: string): string {
  return purifier.sanitize(markup, {
    USE_PROFILES: { html: true },
    ADD_ATTR: ['contenteditable', 'tvl', 'var'],
    ADD_URI_SAFE_ATTR: ['tvl', 'var'],
    FORBID_ATTR: ['id', 'name'],
    FORBID_TAGS: ['style', 'form', 'input', 'select', 'textarea', 'button', 'audio', 'video'],
    ALLOW_ARIA_ATTR: false,
    ALLOW_DATA_ATTR: false,
  });
}
