/** What a worker answers: the number of the question, and what has come of it. */
export type Answer<Failure> = [id: number, result: unknown, failure?: Failure];

interface Question {
  resolve(result: unknown): void;
  reject(reason: unknown): void;
}

/** The page's end of the line to a worker that answers each question it is asked. */
export class WorkerLine<Failure> {
  private readonly questions = new Map<number, Question>();
  private asked = 0;
  private ended?: Error;

  constructor(
    private readonly worker: Worker,
    errorOf: (failure: Failure) => Error,
  ) {
    worker.onmessage = ({ data: [id, result, failure] }: MessageEvent<Answer<Failure>>) => {
      const question = this.questions.get(id);
      this.questions.delete(id);
      if (failure) question?.reject(errorOf(failure));
      else question?.resolve(result);
    };
  }

  ask(...question: unknown[]): Promise<unknown> {
    return new Promise((resolve, reject) => {
      if (this.ended) return reject(this.ended);
      this.asked += 1;
      this.worker.postMessage([this.asked, ...question]);
      this.questions.set(this.asked, { resolve, reject });
    });
  }

  /** Nobody is left waiting for an answer that can't come any more. */
  end(reason: Error): void {
    this.ended = reason;
    for (const { reject } of this.questions.values()) reject(reason);
    this.questions.clear();
  }
}
