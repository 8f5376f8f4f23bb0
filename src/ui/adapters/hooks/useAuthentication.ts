/*
 * Signs people in and out through the authentication adapter and keeps whether the last answered
 * sign-in succeeded.
 */
import { useState } from 'react';
import type { AuthenticationAdapter } from '../types';
import useAdapter from './useAdapter';

export default function useAuthentication(): AuthenticationAdapter & {
  loggedIn: boolean;
  ready: boolean;
} {
  const [loggedIn, setLoggedIn] = useState(false);
  const { ready, withAdapter } = useAdapter('authentication');

  return {
    loggedIn,
    ready,
    async login(credentials) {
      const result = await withAdapter((adapter) => adapter.login(credentials));
      // A refusal arrives here as `success: false`; a thrown failure doesn't, and leaves
      // `loggedIn` alone.
      setLoggedIn(result.success);
      return result;
    },
    logout: () => withAdapter((adapter) => adapter.logout()),
    read: () => withAdapter((adapter) => adapter.read()),
  };
}
