/*
 * Asks the device adapter for the offline mode and the version, and keeps the last answers for the
 * screen. Until something is read, `offline` is false.
 */
import { useState } from 'react';
import type { DeviceAdapter } from '../types';
import useAdapter from './useAdapter';

export default function useDevice(): DeviceAdapter & {
  offline: boolean;
  version: string | undefined;
  ready: boolean;
} {
  const [offline, setOffline] = useState(false);
  const [version, setVersion] = useState<string>();
  const { ready, withAdapter } = useAdapter('device');

  return {
    offline,
    version,
    ready,
    async readOffline() {
      const mode = await withAdapter((adapter) => adapter.readOffline());
      setOffline(mode);
      return mode;
    },
    async toggleOffline() {
      const answer: unknown = await withAdapter((adapter) => adapter.toggleOffline());
      // Without a boolean answer, the opposite of the mode in this render counts: false becomes
      // true. So the mode should have been read before.
      const mode = typeof answer === 'boolean' ? answer : !offline;
      setOffline(mode);
      return mode;
    },
    async readVersion() {
      const text = await withAdapter((adapter) => adapter.readVersion());
      setVersion(text);
      return text;
    },
  };
}
