import { currentSession } from '../../records/session';
import { state } from '../sync-state/sync-state';
import { timestamp } from '../timestamp';
import { reportFailure } from './failure';
import { SyncRun } from './run';
import { syncTypes, type TypeName } from './sync-types';
import { startType } from './type-step';

const everyType = Object.keys(syncTypes) as TypeName[];

const isType = (name: string): name is TypeName => everyType.includes(name as TypeName);

/** An empty list stands for all. */
const typesIn = (forceList: readonly string[] = []): readonly TypeName[] =>
  forceList.length > 0 ? forceList.filter(isType) : everyType;

let runs = 0;
/** The number of the run that last brought each type. */
const latestRun = new Map<TypeName, number>();

/** How many runs have begun, for `hasBegunSince`. */
export const runsSoFar = (): number => runs;

/** Whether runs that began after that many others bring all of these types. */
export function hasBegunSince(count: number, forceList?: readonly string[]): boolean {
  const names = typesIn(forceList);
  return names.length > 0 && names.every((name) => (latestRun.get(name) ?? 0) > count);
}

/**
 * Starts a run without asking first whether one is under way: push messages name the types that
 * have changed. An empty list stands for all.
 */
export async function perform(forceList?: readonly string[]): Promise<void> {
  const names = typesIn(forceList);
  const session = currentSession();
  const { lock } = state;
  state.inSync = true;
  runs += 1;
  for (const name of names) latestRun.set(name, runs);
  try {
    const times = await timestamp.get.for(session);
    if (!session.signal.aborted) startRun(names, times, SyncRun.start(session, lock));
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
