/*
 * Searches the register for an asset that matches a form's name and number, and offers to write
 * its id into the form, which then stands for that asset.
 */
import { assets, type ListedAsset } from '../../../api/network/catalogue/assets';
import type { Id } from '../../../core/values';
import { type Found, newest } from '../../../shell/send-once';
import { setFields } from './fields';

/** The newest asset of that name and number at the client's. */
export async function findSent(
  form: HTMLElement,
  { schemaID = '', clientID = '', name = '', number = '' }: Record<string, string>,
): Promise<Found | undefined> {
  const filter = Number(clientID) ? { clientID } : {};
  const { results } = await assets.fetchByPage.promise(0, schemaID, number || name, filter);
  // The server's search may be wider, so the name must be equal; a number counts only if one was
  // given.
  const isLike = (asset: ListedAsset): boolean =>
    asset.name === name && (number === '' || asset.number === number);
  const made = newest(results ?? [], isLike);
  return (
    made && {
      name: `an asset "${name}" with the ID ${made.number || `#${made.id}`}`,
      take: () => setFields(form, { id: made.id as Id }),
    }
  );
}
