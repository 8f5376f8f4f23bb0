import type { DeviceAdapter } from '../types';

/** Is off line, and stays so. */
export default {
  toggleOffline: async () => true,
  readVersion: async () => '1.2.3',
  readOffline: async () => true,
} satisfies DeviceAdapter;
