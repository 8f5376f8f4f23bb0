/*
 * Hands each call to the `marlo` adapter and its answer back to the caller. No answer is kept, so
 * after `update` or `remove` a screen has to call `list` again to show the change.
 */
import type { MarloAdapter } from '../types';
import useAdapter from './useAdapter';

/** Which ids companies have in the systems of a franchise. */
export default function useMarlo(): MarloAdapter & { ready: boolean; loading: boolean } {
  const { ready, loading, withAdapter } = useAdapter('marlo');
  return {
    read: (companyID, externID) => withAdapter((adapter) => adapter.read(companyID, externID)),
    remove: (companyID, externID) => withAdapter((adapter) => adapter.remove(companyID, externID)),
    list: (companyID) => withAdapter((adapter) => adapter.list(companyID)),
    update: (companyID, externID, originalExternID) =>
      withAdapter((adapter) => adapter.update(companyID, externID, originalExternID)),
    ready,
    loading,
  };
}
