/** What the fields for assets ask of the company's register. */
import { type Asset, assetCommands } from '../../../api/network/catalogue/assets';
import { type Id, isSetId } from '../../../core/values';
import { openForm } from '../../open-form';
import type { FormElement, Instance, Settings } from '../../types';

export interface AssetSettings extends Settings {
  /** The kind of asset. */
  schemaID: Id;
  /** Fields that tell whose assets are meant, and where. */
  connectedCRMElement?: Id;
  connectedLocationElement?: Id;
  connectedZoneElement?: Id;
  /** Names of an asset's members to the elements that show them. */
  objectRelationships?: Record<string, Id>;
}

export const settingsOf = (id: Id): AssetSettings =>
  (openForm.formFlat[id] as FormElement<AssetSettings>).content;

export interface Whereabouts {
  /** 0 for anybody's. */
  clientID: Id;
  locationID: Id;
  zone: string;
}

/** Whose assets an instance is about, and where they are. */
export function whereaboutsOf({ id, repeatedCount }: Instance): Whereabouts {
  const { connectedCRMElement, connectedLocationElement, connectedZoneElement } = settingsOf(id);
  const answerOf = (element?: Id): unknown =>
    isSetId(element) && openForm.objects.formObject.getValue(element, repeatedCount)[0];
  return {
    clientID: (answerOf(connectedCRMElement) || 0) as Id,
    locationID: (answerOf(connectedLocationElement) || 0) as Id,
    // Also "-" and "All Zones", which the register knows.
    zone: String(answerOf(connectedZoneElement) || ''),
  };
}

/** An asset with all its members and the name of its zone; nothing when the register can't be asked. */
export async function loadAsset(schemaID: Id, assetID: Id): Promise<Asset | undefined> {
  const { id, asset, zoneValue } = await assetCommands.getData.promise(schemaID, assetID);
  return asset && { ...asset, id: asset.id ?? id ?? assetID, zoneValue };
}

/** Copies members of an asset into the elements that the company has linked to them. */
export function fillFrom(asset: Asset, { id, repeatedCount }: Instance): void {
  for (const [member, element] of Object.entries(settingsOf(id).objectRelationships ?? {})) {
    if (isSetId(element)) openForm.setValue(element, repeatedCount, asset[member] ?? '');
  }
}
