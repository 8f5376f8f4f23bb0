/** One of the places where clients want work done, as the field keeps and shows it. */

import { readContactDetails } from '../../../api/db/crm/contact-details';
import type { StoredAddress } from '../../../api/db/crm/location';
import type { Id } from '../../../core/values';
import { containerOf } from '../../instances/containers';
import { openForm } from '../../open-form';
import { answerAround } from '../../opening';
import type { RepeatIndex } from '../../types';
import { enterText } from '../enter-text';
import { CRMCacheDataToElement, type LinkSettings } from '../linked-details';
import { addressOf, partsOf } from './address';

export interface PlaceSettings extends LinkSettings {
  displaySetting?: string;
  /** The client field whose places are listed. */
  hookedWithCRMElement?: Id;
}

export interface PlaceValue extends Partial<StoredAddress> {
  id?: Id;
  /** What the field shows, as its setting has it. */
  primaryAddress?: string;
  siteName?: string;
}

/** As the device and the location editor hand a place over; they spell some names differently. */
export interface Place extends PlaceValue {
  sitename?: string;
  /** Contact details, read or as text. */
  cacheData?: unknown;
  cachedata?: unknown;
}

export function displayText(
  { siteName, primaryAddress = '' }: PlaceValue,
  setting: unknown,
): string {
  if (setting === 'site') return siteName ?? '';
  const tellsBoth = setting === 'siteaddress' && siteName && siteName !== primaryAddress;
  return tellsBoth ? `${siteName} - ${primaryAddress}` : primaryAddress;
}

/** Answers the field around a node with a place. */
export function setData(node: Element, place: Place): void {
  const answer = answerAround<PlaceValue>(node);
  if (!answer) return;
  const { id, repeatedCount } = openForm.getElement(node);
  const content = openForm.formFlat[id]?.content as PlaceSettings;
  content.displaySetting ??= 'default';
  const siteName = place.siteName ?? place.sitename ?? '';
  const primaryAddress = place.primaryAddress || addressOf({ ...place, siteName });
  answer.value = {
    primaryAddress: displayText({ siteName, primaryAddress }, content.displaySetting),
    id: place.id ?? 0,
    ...partsOf(place),
    siteName,
  };
  openForm.labelEmitter.emit(id, repeatedCount);

  const input = node.matches('input')
    ? (node as HTMLInputElement)
    : openForm.getContainer(node)?.querySelector<HTMLInputElement>('.formCRMLocation-text');
  if (input) enterText(input, answer.value.primaryAddress ?? '');
  const details = place.cacheData ?? place.cachedata;
  if (details == null) return;
  CRMCacheDataToElement(id, repeatedCount, content, readContactDetails(details));
}

export function setValue(id: Id, repeatIndex: RepeatIndex, place: Place): void {
  const container = containerOf(id, repeatIndex);
  if (container) openForm.objects.formCRMLocation.setData(container, place);
}
