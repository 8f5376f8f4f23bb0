/*
 * Checks that `started` resolves even if loading the settings fails, though quillavenInit passes
 * the error on.
 */
import { expect, it, vi } from 'vitest';
import { api } from '../../api';
import { freshDevice } from '../../testing/device';
import { quillavenInit, started } from './start-up';

it('lets people sign in when the stored settings can not be read', async () => {
  freshDevice();
  // With a database present, the start takes the path that loads settings.
  await api.db.init();
  vi.spyOn(api.db.config.load, 'promise').mockRejectedValue(new Error('disk I/O error'));
  await expect(quillavenInit()).rejects.toThrow('disk I/O error');
  await started;
});
