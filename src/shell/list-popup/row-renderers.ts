import type { Template } from '../../core/templates';
import '../template-helpers';
import tClientContactList from './tClientContactList.hbs';
import tClientContactListNoSwipe from './tClientContactListNoSwipe.hbs';
import tClientListNoSwipe from './tClientListNoSwipe.hbs';
import tClientLocationListNoSwipe from './tClientLocationListNoSwipe.hbs';
import tDataListNoSwipe from './tDataListNoSwipe.hbs';

export type ListRecord = object & {
  /** The title of the group that starts with this record. */
  lastTitle?: string;
};

/**
 * Draws a record of a list popup. `previous` is the record shown above it, null for the first. A
 * renderer called without it goes by the row it drew last.
 */
export type RowRenderer = (index: number, item: ListRecord, previous?: ListRecord | null) => string;

/** The group of the row drawn last. */
export const grouping = { lastTitle: '' };

/** Rows under the first letter of a field, by a template. An empty field has no title. */
export const grouped =
  (field: string, template: Template): RowRenderer =>
  (_index, item, previous) => {
    if (previous !== undefined) grouping.lastTitle = letterOf(previous, field);
    const letter = letterOf(item, field);
    item.lastTitle = letter === grouping.lastTitle ? '' : letter;
    grouping.lastTitle = letter;
    return template(item);
  };

function letterOf(item: object | null, field: string): string {
  const value = (item as Record<string, unknown> | null)?.[field];
  const [letter = ''] = /^./su.exec(String(value ?? '')) ?? [];
  return letter.toUpperCase();
}

export const rowRenderers = {
  renderClientListNoSwipe: grouped('companyName', tClientListNoSwipe),
  renderClientContactListNoSwipe: grouped('companyName', tClientContactListNoSwipe),
  renderClientContactList: grouped('name', tClientContactList),
  renderClientLocationListNoSwipe: grouped('companyName', tClientLocationListNoSwipe),
  datalistNoSwipe: grouped('value', tDataListNoSwipe),
};
