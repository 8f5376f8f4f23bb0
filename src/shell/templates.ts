import Handlebars from 'handlebars';
import { customDatePlugin } from '../core/device-kind';
import type { Id } from '../core/values';
import { quillaven } from '../namespace';
import { leftPanel } from '../page-kit';
import './template-helpers';

export type Template = (record?: unknown) => string;

const compiled = new Map<string, Template>();

/**
 * The text template of that id, compiled on first use: a file under `views/`, else an element of
 * the page. An id that names nothing renders an empty text. Templates can ask for `@isAndroid`:
 * whether the phone's own date and time pickers are used.
 */
export function getTemplate(id: string): Template {
  const known = compiled.get(id);
  if (known) return known;
  const source = quillaven.views[id] || document.getElementById(id)?.innerHTML;
  if (!source) return () => '';
  const render = Handlebars.compile(source);
  const template: Template = (record) => render(record, { data: { isAndroid: customDatePlugin } });
  compiled.set(id, template);
  return template;
}

/** Puts a template's output into the left side panel, in place of what it held. */
export function updateLeftPanel(template: string, data?: unknown): void {
  leftPanel.fill(getTemplate(template)(data));
}

/** Markup of a tag chip. With a name it can be removed, and a form that holds it sends its id. */
export function addTag(id: Id, tag: string, name: string | null = null): string {
  return getTemplate('tTag')({ id, tag, name });
}
