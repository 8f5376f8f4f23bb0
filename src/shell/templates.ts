import { getTemplate } from '../core/templates';
import type { Id } from '../core/values';
import { leftPanel } from '../page-kit';
import './template-helpers';
import tTag from './tTag.hbs';

export { getTemplate };

/** Puts a template's output into the left side panel, in place of what it held. */
export function updateLeftPanel(template: string, data?: unknown): void {
  leftPanel.fill(getTemplate(template)(data));
}

/** Markup of a tag chip. With a name it can be removed, and a form that holds it sends its id. */
export function addTag(id: Id, tag: string, name: string | null = null): string {
  return tTag({ id, tag, name });
}
