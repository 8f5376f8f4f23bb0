import { currentSession } from '../network/session';
import { state } from '../sync-state';
import { timestamp } from '../timestamp';
import { reportFailure } from './failure';
import { SyncRun } from './run';
import { syncTypes, type TypeName } from './sync-types';
import { startType } from './type-step';

const everyType = Object.keys(syncTypes) as TypeName[];

const isType = (name: string): name is TypeName => everyType.includes(name as TypeName);

/**
 * Starts a run without asking first whether one is under way: push messages name the types that
 * have changed. An empty list stands for all.
 */
export async function perform(forceList: readonly string[] = []): Promise<void> {
  const names = forceList.length > 0 ? forceList.filter(isType) : everyType;
  const session = currentSession();
  const { lock } = state;
  state.inSync = true;
  try {
    const times = await timestamp.get();
    if (!session.aborted) startRun(names, times, SyncRun.start(lock));
  } catch (failure) {
    reportFailure(failure);
  }
}

function startRun(
  names: readonly TypeName[],
  times: Readonly<Record<TypeName, number>>,
  run: SyncRun,
): void {
  const next = (): unknown => run.process('time');
  run.setStack('time', names);
  run.process(
    'time',
    (_run, _list, _key, name) => startType(run, name as TypeName, times[name as TypeName], next),
    () => run.finishWhenReleased(),
  );
}
