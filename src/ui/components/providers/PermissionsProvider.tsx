import { createContext, type ReactElement, type ReactNode, useEffect, useRef } from 'react';
import { create } from 'zustand';
import { DbTableHelpers } from '../../helpers/dbtable-helpers';

/** What the signed-in user may do, by the server's names. */
export type Permissions = Readonly<Record<string, unknown>>;

interface PermissionsState {
  permissions: Permissions;
  fetching: boolean;
  /** Asks the server when nothing is known yet, or when forced to. */
  fetch(force?: boolean): Promise<void>;
  reset(): void;
}

const LOOK_EVERY = 100;

/** The permissions of the signed-in user, one copy for the whole page. */
export const PermissionsStore = create<PermissionsState>((set, get) => {
  /** An answer that was on its way at a reset belongs to somebody else. */
  let life = {};
  return {
    permissions: {},
    fetching: false,

    async fetch(force = false) {
      while (get().fetching) await new Promise((resolve) => setTimeout(resolve, LOOK_EVERY));
      if (!force && isKnown(get().permissions)) return;
      const begun = life;
      set({ fetching: true });
      const reply = await DbTableHelpers.fetchJson({ post: 'user_permissions' }).catch(() => {});
      if (begun !== life) return;
      set({ fetching: false, ...(reply && { permissions: Object(reply.data) }) });
    },

    reset() {
      life = {};
      set({ permissions: {}, fetching: false });
    },
  };
});

const isKnown = (permissions: Permissions): boolean => Object.keys(permissions).length > 0;

interface PermissionsContextValue {
  permissions: Permissions;
  loading: boolean;
}

export const PermissionsContext = createContext<PermissionsContextValue>({
  permissions: {},
  loading: false,
});

interface PermissionsProviderProps {
  children?: ReactNode;
  /** What is known already will do. */
  cache?: boolean;
}

export function PermissionsProvider({
  children,
  cache = true,
}: PermissionsProviderProps): ReactElement {
  const { permissions, fetching, fetch } = PermissionsStore();
  const hasAsked = useRef(false);
  useEffect(() => {
    if (hasAsked.current || (cache && isKnown(permissions))) return;
    hasAsked.current = true;
    void fetch(!cache);
  }, [cache, permissions, fetch]);
  return (
    <PermissionsContext value={{ permissions, loading: fetching }}>{children}</PermissionsContext>
  );
}
