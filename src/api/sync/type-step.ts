import { walkOn } from '../../core/task-runner';
import { DatabaseError, databaseErrorCodes } from '../../platform/database/types';
import { DeviceFullError } from '../../platform/device-full';
import { contents } from '../db/connection';
import type { ServerRecord } from '../db/rows/server-records';
import { errors, HALF_AN_ANSWER, isAnswered, isOfLine } from '../network/errors';
import { type Failure, reportWithCode } from '../network/gateway';
import { setInterrupted, state } from '../sync-state/sync-state';
import { timestamp } from '../timestamp';
import { reportFailure } from './failure';
import { type Progress, tell } from './listeners';
import type { SyncRun } from './run';
import { type Reply, type SyncType, syncTypes, type TypeName } from './sync-types';

const BETWEEN_TYPES = 500;

/**
 * A list is stored in at most so many steps, because each takes its rest and its transactions: the
 * usual lists record by record, one of thousands by the hundred.
 */
const STEPS = 50;

/** One type on its way through a run. */
interface TypeInRun {
  run: SyncRun;
  name: TypeName;
  type: SyncType;
  /** From when on the server is asked for changes. */
  time: number;
  /** When that was, by `performance.now()`. */
  asked: number;
  /** Leaves the time where it is from now on. */
  askAgain(): void;
  /** Keeps the time of what the device has now, unless its data has been cleared since the server was asked. */
  moveTime(time: unknown): Promise<void>;
  startNext(): void;
}

/** Brings what has changed of one type since a time of the server's, and has `next` start another. */
export function startType(run: SyncRun, name: TypeName, time: number, next: () => void): void {
  const type: SyncType = syncTypes[name];
  const startNext = (): void => {
    setTimeout(next, BETWEEN_TYPES);
  };
  const before = contents;
  let asksAgain = false;
  const askAgain = (): void => {
    asksAgain = true;
  };
  const moveTime = async (reached: unknown): Promise<void> => {
    if (contents === before && !asksAgain) await timestamp.update.for(run.session, name, reached);
  };
  state.inSync = true;
  run.hold(name);
  if (type.start) tell(type.start, {});
  const asked = performance.now();
  void bring({ run, name, type, time, asked, askAgain, moveTime, startNext });
  if (type.next === 'after asking') startNext();
  if (type.next === 'at once') next();
}

async function bring(current: TypeInRun): Promise<void> {
  const { run, type, time } = current;
  const asking = type.ask.for(run.session, time);
  const reply = await asking.catch((failure) => takeFailure(current, failure));
  if (reply) await takeReply(current, reply);
}

function takeFailure({ run, name }: TypeInRun, failure?: Partial<Failure>): void {
  if (failure?.type === errors.NO_NETWORK) {
    // Off line the run ends by itself once it has heard nothing for long.
    if (!run.isLate) setInterrupted(true);
    return;
  }
  if (isOfLine(failure)) {
    breakOff(run, name, failure);
    return;
  }
  run.release(name);
  if (run.isLate) return;
  // Of what the server refuses the worker gets a code under which support finds it.
  reportFailure(failure, failure?.type === errors.POST ? reportWithCode : undefined);
}

/** The next run asks for the rest. */
function breakOff(run: SyncRun, name: TypeName, failure: unknown): void {
  run.release(name);
  if (run.isLate) return;
  state.inSync = false;
  setInterrupted(true, isAnswered(failure));
}

async function takeReply(current: TypeInRun, reply: Reply): Promise<void> {
  const { run, name, type } = current;
  if (run.isLate) return run.cancel({ sub: name, timeout: false });
  let isLacking = false;
  try {
    await type.storeRest?.(reply, run.session);
    if (type.list) {
      const records = Object.values(type.list(reply) ?? {});
      isLacking = !type.isDispensable;
      const stored = storeList(current, records);
      if (type.next === 'after the reply') current.startNext();
      await stored;
    }
    run.release(name);
    if (!run.isLate) type.bar?.setTitle('Done');
    await current.moveTime(reply.syncTime);
    if (!run.isLate) type.done?.();
  } catch (failure) {
    if (isOfLine(failure)) return breakOff(run, name, failure);
    if (failure instanceof DeviceFullError) run.giveUp(name);
    else if (isLacking) run.fail(name);
    else run.release(name);
    if (!run.isLate) reportFailure(failure);
  }
}

async function storeList(
  { run, name, type, time, asked, askAgain, moveTime }: TypeInRun,
  records: ServerRecord[],
): Promise<void> {
  const count = records.length;
  const size = Math.ceil(count / STEPS);
  const starts = [...records.keys()].filter((position) => position % size === 0);
  if (type.isLarge) run.allowLongSteps();
  type.bar?.setMax(count);
  type.bar?.setSynced(0);
  let missing: unknown;
  const goOnWithout = (failure: unknown): void => {
    if (!isUnfitData(failure) && failure !== HALF_AN_ANSWER) throw failure;
    missing ??= failure;
  };
  await walkOn(run, name, starts, async (start) => {
    const portion = records.slice(start, start + size);
    const tellAll = (): void =>
      portion.forEach((record, index) => {
        tellOf(type, { position: start + index + 1, count, record });
      });
    await type.store?.({
      records: portion,
      tell: tellAll,
      run,
      time,
      asked,
      askAgain,
      goOnWithout,
    });
    if (type.resumes) await moveTime(portion.at(-1)?.dateModified);
  });
  if (missing) throw missing;
}

const isUnfitData = (failure: unknown): boolean =>
  failure instanceof DatabaseError && failure.code === databaseErrorCodes.constraint;

function tellOf({ progress, bar }: SyncType, told: Progress): void {
  const { position, record } = told;
  if (progress) tell(progress, told);
  bar?.setSynced(position);
  if (bar?.name) bar.setTitle(`Syncing (#${record.id}) ${record[bar.name] ?? ''}`);
}
