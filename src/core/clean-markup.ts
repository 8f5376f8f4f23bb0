import createPurifier from 'dompurify';

const purifier = createPurifier(window);

// The page is never left, so a link opens elsewhere.
purifier.addHook('afterSanitizeAttributes', (element) => {
  if (!element.hasAttribute('href')) return;
  element.setAttribute('target', '_blank');
  element.setAttribute('rel', 'noopener noreferrer');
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
