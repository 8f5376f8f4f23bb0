import { cleanMessage } from '../../core/clean-markup';
import { ctrlSpace_val } from './merge-field-captions';

/** The chips of each group of merge fields: coloured, and shown as a part of the line. */
const groups: Record<string, { coloured?: boolean; inLine?: boolean }> = {
  variable: { coloured: true },
  id: { coloured: true },
  inv: { inLine: true },
  user: { coloured: true, inLine: true },
  job: { coloured: true, inLine: true },
  crm: { coloured: true, inLine: true },
  company: { coloured: true, inLine: true },
  lead: { coloured: true, inLine: true },
};

const NO_BREAK_SPACE = '\u00a0';

const reader = document.createElement('textarea');

/** The text with its character references replaced, each once. Markup stays as it is. */
export function decodeHTML(text: string): string {
  return text.replace(/&#?\w+;/g, (reference) => {
    reader.innerHTML = reference;
    return reader.value;
  });
}

/**
 * Markup for a composer, made of a company's prepared text: merge fields such as `{{user:name}}`
 * become chips, in whose place the server puts the values. It ends in a blank, so that people can
 * write on after a chip.
 */
export function sendConvertToHTML(text: string): string {
  const template = document.createElement('template');
  template.innerHTML = text;
  const { content } = template;

  for (const { classList } of content.querySelectorAll('.label')) {
    classList.remove('label-warning', 'label-danger', 'label-primary');
    classList.add('label-success');
  }
  for (const node of textsIn(content)) {
    const parts = node.data.split(/\{\{(.+?)\}\}/);
    node.replaceWith(...parts.map((part, place) => (place % 2 ? chip(part) : part)));
  }
  for (const element of content.querySelectorAll<HTMLElement>('[tvl]')) showInLine(element);
  content.append(NO_BREAK_SPACE);
  return cleanMessage(template.innerHTML);
}

function textsIn(content: DocumentFragment): Text[] {
  const walker = document.createTreeWalker(content, NodeFilter.SHOW_TEXT);
  const texts: Text[] = [];
  while (walker.nextNode()) texts.push(walker.currentNode as Text);
  return texts;
}

/** `crm:crm_email` is the field `email` of the group `crm`. */
function chip(field: string): HTMLElement {
  const [group = '', ...rest] = field.split(':');
  const name = group === 'crm' ? rest.join(':').replace('crm_', '') : rest.join(':');
  const element = document.createElement('label');
  element.contentEditable = 'false';
  element.className = groups[group]?.coloured ? 'label label-success' : 'label';
  element.setAttribute('tvl', group);
  element.setAttribute('var', name);
  element.textContent = ctrlSpace_val[name] ?? '';
  return element;
}

/** A chip that was in the text already may carry another caption. */
function showInLine(element: HTMLElement): void {
  if (!groups[element.getAttribute('tvl') ?? '']?.inLine) return;
  element.textContent = ctrlSpace_val[element.getAttribute('var') ?? ''] ?? element.textContent;
  element.style.display = 'inline';
}
