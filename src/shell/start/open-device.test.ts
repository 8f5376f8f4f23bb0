import { afterEach, beforeAll, expect, it, vi } from 'vitest';
import { init } from '../../api/db/connection';
import { wait } from '../../core/wait';
import { DatabaseError, databaseErrorCodes } from '../../platform/database/types';
import { dialogs } from '../../platform/dialogs';
import { files } from '../../platform/files';
import { filePath } from '../../platform/files/path';
import { freshDevice } from '../../testing/device';
import { quillavenInit, started } from './start-up';

vi.mock('../../api/db/connection', { spy: true });

const open = vi.mocked(init);
const mountScreen = vi.fn();

beforeAll(() => {
  freshDevice();
  Object.assign(window, { mountScreen });
});
afterEach(() => {
  vi.restoreAllMocks();
  mountScreen.mockReset();
  open.mockReset();
});

it('offers the sign-in on a new device before its database is there', async () => {
  open.mockReturnValue(new Promise(() => {}));
  mountScreen.mockImplementation(() => expect(open).not.toHaveBeenCalled());
  void quillavenInit();
  await started;
  expect(mountScreen).toHaveBeenCalledExactlyOnceWith('login', { signInOnMount: false });
  await vi.waitFor(() => expect(open).toHaveBeenCalled());
});

it('leaves a device alone that another tab has open, and says so', async () => {
  await init();
  await files.temporary.write(filePath('photo.jpg'), 'picked in the other tab');
  const alert = vi.spyOn(dialogs, 'alert').mockReturnValue(new Promise(() => {}));
  const elsewhere = new DatabaseError('Open elsewhere.', databaseErrorCodes.inUse);
  open.mockRejectedValue(elsewhere);
  void quillavenInit();
  await vi.waitFor(() =>
    expect(alert).toHaveBeenCalledExactlyOnceWith('Open elsewhere.', 'Quillaven', 'Try again'),
  );
  expect(mountScreen).not.toHaveBeenCalled();
  await wait(100);
  expect(await files.temporary.list()).toHaveLength(1);
});

it('keeps nobody waiting for settings that a broken database holds', async () => {
  const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
  open.mockRejectedValue(new DatabaseError('disk I/O error'));
  await quillavenInit();
  expect(alert).toHaveBeenCalledExactlyOnceWith('Database Error: disk I/O error');
  expect(mountScreen).not.toHaveBeenCalled();
  await started;
});

it('warns where nothing is kept, and goes on', async () => {
  const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
  const database = { ...(await init()), kept: false };
  open.mockResolvedValue(database);
  await quillavenInit();
  expect(alert).toHaveBeenCalledWith(expect.stringContaining('lost'), 'Quillaven');
  expect(mountScreen).toHaveBeenCalledOnce();
});
