type Limit = {
  milliseconds: number;
  /** Stops the work itself, which otherwise goes on unheard. */
  cancel?: () => void;
  /** The caller's own way to give up. */
  signal?: AbortSignal;
  /** For what people wait for: nothing is late while the service waits for them. */
  pausesForPeople?: boolean;
};

const question = { open: 0, since: 0, before: 0 };

/** Runs while nobody is asked. */
const patientNow = () => (question.open > 0 ? question.since : performance.now()) - question.before;

/** Stops the clocks of those who wait, for as long as one of them has to answer before it goes on. */
export async function whileAsked<Answer>(asking: Promise<Answer>): Promise<Answer> {
  question.open += 1;
  if (question.open === 1) question.since = performance.now();
  try {
    return await asking;
  } finally {
    question.open -= 1;
    if (question.open === 0) question.before += performance.now() - question.since;
  }
}

/** The answer may come at any moment, and its clock goes on within this. */
const LOOK_AGAIN_MS = 250;

/** Whether people have waited for that in vain, and would again. */
export const isTimeout = (error: unknown): error is Error =>
  error instanceof Error && error.name === 'TimeoutError';

/** Ends the wait by itself instead of trusting the work to notice that it was cancelled. */
export function withinLimit<T>(
  work: Promise<T>,
  { milliseconds, cancel, signal, pausesForPeople }: Limit,
): Promise<T> {
  return new Promise((resolve, reject) => {
    const release = () => {
      clearTimeout(timer);
      signal?.removeEventListener('abort', abort);
    };
    const giveUp = (name: string, message: string) => {
      release();
      reject(Object.assign(new Error(message), { name }));
      cancel?.();
    };
    const abort = () => giveUp('AbortError', 'The request was cancelled');
    const since = patientNow();
    const runOut = () => {
      const left = pausesForPeople ? since + milliseconds - patientNow() : 0;
      if (left > 1) timer = setTimeout(runOut, Math.max(left, LOOK_AGAIN_MS));
      else giveUp('TimeoutError', `No answer within ${milliseconds} ms`);
    };
    let timer = setTimeout(runOut, milliseconds);
    signal?.addEventListener('abort', abort);
    if (signal?.aborted) abort();
    work.then(resolve, reject).finally(release);
  });
}
