import { DeviceFullError } from '../device-full';
import { takeWorker } from './engine-worker';
import { DatabaseError, databaseErrorCodes } from './types';
import type { Commands, Reply } from './worker';

type Ask = <Name extends keyof Commands>(
  command: Name,
  ...parameters: Parameters<Commands[Name]>
) => Promise<Awaited<ReturnType<Commands[Name]>>>;

/** The page's end of the line to the worker in which the database engine runs. */
export interface Engine {
  ask: Ask;
  stop(): void;
}

interface Question {
  resolve(result: unknown): void;
  reject(error: DatabaseError | DeviceFullError): void;
}

export function startEngine(): Engine {
  const worker = takeWorker();
  const questions = new Map<number, Question>();
  let asked = 0;
  let ended: DatabaseError | undefined;

  worker.onmessage = ({ data: [id, result, failure] }: MessageEvent<Reply>) => {
    const question = questions.get(id);
    questions.delete(id);
    if (failure?.code === databaseErrorCodes.noRoom) question?.reject(new DeviceFullError());
    else if (failure) question?.reject(new DatabaseError(failure.message, failure.code));
    else question?.resolve(result);
  };

  /** Nobody is left waiting for an answer that can't come any more. */
  const end = (message: string): void => {
    ended = new DatabaseError(message);
    for (const question of questions.values()) question.reject(ended);
    questions.clear();
  };

  // The worker's script didn't load, or the engine broke down.
  worker.onerror = ({ message }) => end(message || 'The database engine could not be started.');

  const ask = (command: string, ...parameters: unknown[]): Promise<unknown> =>
    new Promise((resolve, reject) => {
      if (ended) return reject(ended);
      asked += 1;
      worker.postMessage([asked, command, ...parameters]);
      questions.set(asked, { resolve, reject });
    });

  return {
    ask: ask as Ask,
    stop() {
      worker.terminate();
      end('The database is closed.');
    },
  };
}
