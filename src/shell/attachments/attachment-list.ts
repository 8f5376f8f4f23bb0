/*
 * Turns files into rows, with a thumbnail and the actions that are allowed, and shows them either
 * in an element of the host or in a searchable popup of its own. `createOption` makes the rows
 * that `render` and `openModal` take.
 */
import { openOnline } from '../../api/file/open-online';
import { paths } from '../../api/file-tree/paths';
import type { Id } from '../../core/values';
import { find, on, openPopup, type Popup, searchBar } from '../../page-kit';
import { extensionOf } from '../../platform/files/content-type';
import template_component_attachmentlist from './template_component_attachmentlist.hbs';
import tPopupResources from './tPopupResources.hbs';

/** A row of the list. */
export interface Attachment {
  id: Id;
  /** Its address. */
  file: string;
  /** The address of a small picture, or the class of an icon. */
  smallfile: string;
  /**
   * Tells how to read `smallfile`: as a picture's address when true, as an icon's class when
   * absent.
   */
  isImage?: true;
  name: string;
  description: string;
  canEdit?: true;
  canDelete?: true;
  canEmail?: true;
  canPrint?: true;
}

/** What people may do with an attachment, as bits. Nobody prints from this list. */
const flags = { CAN_EDIT: 0x1, CAN_PRINT: 0x2, CAN_DELETE: 0x4, CAN_EMAIL: 0x8 } as const;

/**
 * In lower case, to match what `extensionOf` gives.
 */
export const PICTURES = ['png', 'jpg', 'jpeg', 'gif', 'heic'];

/**
 * `allowed` is a sum of `flags`. With 0x5, `canEdit` and `canDelete` are true and `canEmail` stays
 * undefined; the print bit leaves no trace in the row.
 */
function createOption(
  id: Id,
  file: string,
  name: string,
  description: string,
  allowed: number,
): Attachment {
  const may = (flag: number): true | undefined => (allowed & flag ? true : undefined);
  return {
    id,
    file,
    ...thumbnail(id, file),
    name,
    description,
    canEdit: may(flags.CAN_EDIT),
    canDelete: may(flags.CAN_DELETE),
    canEmail: may(flags.CAN_EMAIL),
  };
}

/**
 * A PDF can't serve as its own small picture, so the address of its thumbnail is made from the id.
 * Other pictures stand for themselves, at full size.
 */
function thumbnail(id: Id, file: string): Pick<Attachment, 'smallfile' | 'isImage'> {
  const extension = extensionOf(file);
  if (extension === 'pdf') return { smallfile: paths.url.resourceThumbnail(id), isImage: true };
  if (PICTURES.includes(extension)) return { smallfile: file, isImage: true };
  return { smallfile: extension === 'csv' ? 'fi fi-csv' : 'icon-document' };
}

/** Lists attachments in an element; a tap opens one. The host binds what a swipe offers. */
function render(target: HTMLElement, attachments: readonly Attachment[], append = false): void {
  if (!append) target.replaceChildren();
  target.insertAdjacentHTML('beforeend', template_component_attachmentlist(attachments));
  on(
    target,
    'click',
    '.attachment',
    (_event, { dataset }) => void openOnline(String(dataset.file)),
  );
}

/**
 * The popup opened last, kept so that `closeModal` can reach it.
 */
let modal: Popup | undefined;

function openModal(attachments: readonly Attachment[]): void {
  modal = openPopup(tPopupResources());
  const { element } = modal;
  render(find(element, '#resourceListPage_content'), attachments);
  find(element, '.searchbar-not-found').hidden = attachments.length > 0;
  searchBar(find(element, '.searchbar'));
}

/**
 * Does nothing when no popup has been opened.
 */
function closeModal(): void {
  modal?.close();
  modal = undefined;
}

export const attachmentlist = { flags, createOption, render, openModal, closeModal };
