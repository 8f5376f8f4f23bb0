import { DatabaseError } from './types';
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
  reject(error: DatabaseError): void;
}

export function startEngine(): Engine {
  const worker = new Worker(new URL('./worker.ts', import.meta.url), { type: 'module' });
  const questions = new Map<number, Question>();
  let asked = 0;
  let broken: DatabaseError | undefined;

  worker.onmessage = ({ data: [id, result, failure] }: MessageEvent<Reply>) => {
    const question = questions.get(id);
    questions.delete(id);
    if (failure) question?.reject(new DatabaseError(failure.message, failure.code));
    else question?.resolve(result);
  };

  // The worker's script didn't load, or the engine broke down: nobody is left waiting.
  worker.onerror = ({ message }) => {
    broken = new DatabaseError(message || 'The database engine could not be started.');
    for (const question of questions.values()) question.reject(broken);
    questions.clear();
  };

  const ask = (command: string, ...parameters: unknown[]): Promise<unknown> =>
    new Promise((resolve, reject) => {
      if (broken) return reject(broken);
      asked += 1;
      worker.postMessage([asked, command, ...parameters]);
      questions.set(asked, { resolve, reject });
    });

  return { ask: ask as Ask, stop: () => worker.terminate() };
}
