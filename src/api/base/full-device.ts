import { wait } from '../../core/wait';
import { DeviceFullError } from '../../platform/device-full';
import { dialogs } from '../../platform/dialogs';

/** Writes fail together: one notice stands for all that fail while it is open, and for so long at least. */
const TOGETHER = 10_000;

let isTold = false;
const toldOf = new WeakSet<object>();

/** Tells the worker that the device is full: once for a task that goes on all the same. */
export async function tellFullDevice(task: object = {}): Promise<void> {
  const isKnown = isTold || toldOf.has(task);
  toldOf.add(task);
  if (isKnown) return;
  isTold = true;
  await Promise.all([dialogs.alert(new DeviceFullError().message), wait(TOGETHER)]);
  isTold = false;
}
