/*
 * Declares the four tabs of an asset's view as data: the name, button and pane of each, and the
 * function that draws it. Photos and resources share one function and differ in the kind that they
 * pass.
 */
import type { Id } from '../../../core/values';
import type { RecordTab } from '../../record-tabs';
import { drawAttachments } from './attachments';
import { drawDetails } from './details';
import { drawNotes } from './notes';

/** The tabs of an asset, in the order of their buttons. People begin with the first. */
export const tabs: readonly RecordTab<Id>[] = [
  {
    name: 'details',
    title: 'Details',
    icon: 'info',
    pane: 'assetDetailViewBilling',
    draw: drawDetails,
  },
  {
    name: 'notes',
    title: 'Notes',
    icon: 'message',
    pane: 'assetDetailViewNotes',
    draw: drawNotes,
  },
  {
    name: 'photos',
    title: 'Photos',
    icon: 'photo',
    pane: 'assetDetailViewPhotos',
    // The wrapper supplies the kind, which a tab's `draw` isn't given.
    draw: (pane, assetID) => drawAttachments(pane, assetID, 'photos'),
  },
  {
    name: 'resources',
    title: 'Resources',
    icon: 'document',
    pane: 'assetDetailViewResources',
    draw: (pane, assetID) => drawAttachments(pane, assetID, 'resources'),
  },
];
