type Limit = {
  milliseconds: number;
  /** Stops the work itself, which otherwise goes on unheard. */
  cancel?: () => void;
  /** The caller's own way to give up. */
  signal?: AbortSignal;
};

/** Whether people have waited for that in vain, and would again. */
export const isTimeout = (error: unknown): error is Error =>
  error instanceof Error && error.name === 'TimeoutError';

/** Ends the wait by itself instead of trusting the work to notice that it was cancelled. */
export function withinLimit<T>(
  work: Promise<T>,
  { milliseconds, cancel, signal }: Limit,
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
    const timer = setTimeout(
      () => giveUp('TimeoutError', `No answer within ${milliseconds} ms`),
      milliseconds,
    );
    signal?.addEventListener('abort', abort);
    if (signal?.aborted) abort();
    work.then(resolve, reject).finally(release);
  });
}
