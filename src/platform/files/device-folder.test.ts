import { expect, test, vi } from 'vitest';
import { deviceFolder } from './device-folder';

/** A worker of a browser that gives pages folders, but lets nobody write in place. */
class Refusing {
  onmessage?: (event: { data: unknown }) => void;
  postMessage([id]: [number]): void {
    const failure = { name: 'NotSupportedError', message: 'Backend does not support this.' };
    queueMicrotask(() => this.onmessage?.({ data: [id, undefined, failure] }));
  }
}

test('a device that can keep no database keeps no files either', async () => {
  vi.stubGlobal('Worker', Refusing);
  const known = vi.spyOn(Storage.prototype, 'getItem').mockReturnValue(null);
  expect(await deviceFolder()).toBeUndefined();
  // One that has kept a database before isn't asked again.
  known.mockReturnValue('kept');
  expect(await deviceFolder()).toBeDefined();
});
