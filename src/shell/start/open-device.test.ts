/*
 * Runs quillavenInit against a real test database and checks what a person sees when opening it
 * goes well, finds another tab, fails or keeps nothing. Alerts are spied on, and mountScreen on
 * window records whether the sign-in screen was offered. The tests share one device: the first
 * needs it without a database, and the connection is closed after each so that the next start
 * opens it anew.
 */
import { afterEach, beforeAll, expect, it, vi } from 'vitest';
import { close, init } from '../../api/db/connection';
import { hasDatabase } from '../../platform/database/has-database';
import { openDatabase } from '../../platform/database/open-database';
import { dialogs } from '../../platform/dialogs';
import { files } from '../../platform/files';
import { filePath } from '../../platform/files/path';
import { freshDevice } from '../../testing/device';
import { quillavenInit, started } from './start-up';

const mountScreen = vi.fn();

beforeAll(() => {
  freshDevice();
  Object.assign(window, { mountScreen });
});
afterEach(async () => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
  mountScreen.mockReset();
  await close();
});

it('offers the sign-in on a new device before its database is there', async () => {
  let wasThere: boolean | undefined;
  // hasDatabase is asked at the moment the screen is mounted, because by the end of quillavenInit
  // the database is there in any case.
  mountScreen.mockImplementation(async () => {
    wasThere = await hasDatabase();
  });
  await quillavenInit();
  await started;
  expect(mountScreen).toHaveBeenCalledExactlyOnceWith('login', { signInOnMount: false });
  expect([wasThere, await hasDatabase()]).toEqual([false, true]);
});

it('leaves a device alone that another tab has open, and says so', async () => {
  const otherTab = await openDatabase('quillaven.db');
  await files.temporary.write(filePath('photo.jpg'), 'picked in the other tab');
  // A promise that never settles holds openDevice at its alert, so it doesn't get to
  // location.reload(). For the same reason quillavenInit can't be awaited here.
  const alert = vi.spyOn(dialogs, 'alert').mockReturnValue(new Promise(() => {}));
  void quillavenInit();
  await vi.waitFor(() => expect(alert).toHaveBeenCalled());
  expect(alert).toHaveBeenCalledExactlyOnceWith(
    expect.stringContaining('open in another tab'),
    'Quillaven',
    'Try again',
  );
  expect(mountScreen).not.toHaveBeenCalled();
  // The start clears temporary files only after openDevice has returned, so the other tab's photo
  // must still be listed.
  expect(await files.temporary.list()).toHaveLength(1);
  await otherTab.close();
});

it('keeps nobody waiting for settings that a broken database holds', async () => {
  const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
  class BrokenWorker {
    onerror?: (problem: { message: string }) => void;
    postMessage(): void {
      // The error comes in a later task, as from a real worker, when the caller has had time to
      // set onerror.
      setTimeout(() => this.onerror?.({ message: 'disk I/O error' }));
    }
    terminate(): void {}
  }
  vi.stubGlobal('Worker', BrokenWorker);
  await quillavenInit();
  expect(alert).toHaveBeenCalledExactlyOnceWith('Database Error: disk I/O error');
  expect(mountScreen).not.toHaveBeenCalled();
  await started;
});

it('warns where nothing is kept, and goes on', async () => {
  const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
  vi.spyOn(navigator.storage, 'getDirectory').mockRejectedValue(new Error('A private window.'));
  await quillavenInit();
  expect(alert).toHaveBeenCalledWith(expect.stringContaining('lost'), 'Quillaven');
  expect(mountScreen).toHaveBeenCalledOnce();
  expect(await init()).toMatchObject({ kept: false });
});
