import { useState } from 'react';
import type { GroupedSettings } from '../types';
import useAdapter from './useAdapter';

export default function useAppSettings(): {
  /** True until the settings have been read. */
  settings: GroupedSettings | true;
  ready: boolean;
  read(): Promise<GroupedSettings>;
  update(newSettings: GroupedSettings): Promise<GroupedSettings>;
} {
  const [settings, setSettings] = useState<GroupedSettings | true>(true);
  const { ready, withAdapter } = useAdapter('appSettings');

  return {
    settings,
    ready,
    async read() {
      const stored = await withAdapter((adapter) => adapter.read());
      setSettings(stored);
      return stored;
    },
    /** Counts at once; a failure to store it is shown like any other. */
    async update(newSettings) {
      withAdapter((adapter) => adapter.update(newSettings)).catch(() => {});
      setSettings(newSettings);
      return newSettings;
    },
  };
}
