import { atom, createTLUser, type TLUser, type TLUserPreferences } from 'tldraw';

/** The kit would keep a user of its own in the browser, and speak the browser's language. */
export function sketchUser(): TLUser {
  const preferences = atom<TLUserPreferences>('sketch preferences', {
    id: 'worker',
    locale: 'en',
    colorScheme: 'light',
  });
  return createTLUser({
    userPreferences: preferences,
    setUserPreferences: (changed) => void preferences.set(changed),
  });
}
