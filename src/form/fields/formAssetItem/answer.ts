/** An asset as the field keeps and shows it. */

import type { Asset } from '../../../api/network/catalogue/assets';
import type { Id } from '../../../core/values';
import { openForm } from '../../open-form';
import { answerAround } from '../../opening';
import { enterText } from '../enter-text';
import { fillFrom } from '../formAsset/register';

export interface AssetValue {
  id?: Id;
  name?: string;
}

export const displayText = (id: Id, name?: string): string => name || `Asset id#${id}`;

/** Shows an asset in the field around a node. */
export function setData(node: Element, id: Id, assetName: string): void {
  const answer = answerAround<AssetValue & { assetID: Id }>(node);
  if (!answer) return;
  const name = displayText(id, assetName);
  answer.value = { id, assetID: id, name };
  const input = openForm.getContainer(node)?.querySelector<HTMLInputElement>('.formAssetItem-text');
  if (input) enterText(input, name);
  const { id: field, repeatedCount } = openForm.getElement(node);
  openForm.labelEmitter.emit(field, repeatedCount);
}

/** Stores an asset, and fills the elements that show its members. */
export function appendAssetData(node: Element, asset: Asset): void {
  const answer = answerAround<AssetValue>(node);
  if (!answer) return;
  answer.value = { id: asset.id ?? asset.assetID, name: asset.name ?? '' };
  fillFrom(asset, openForm.getElement(node));
}
