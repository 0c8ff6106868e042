import { createReporter } from './createReporter';
import type { CrashReporterOptions, CrashReporting } from './types';

/** The library is a quarter of the app's size, and would hold up the first screen. */
const LOAD_DELAY_MS = 3000;

export const crashReporting = {
  start(options) {
    const loading = loadLibrary(options);
    return createReporter((call) => void loading.then(call).catch(() => undefined));
  },
} satisfies CrashReporting;

async function loadLibrary(options: CrashReporterOptions) {
  const early = collectEarlyFailures();
  await new Promise((resolve) => setTimeout(resolve, LOAD_DELAY_MS));
  const library = await import('@sentry/browser');
  library.init(options);
  const failures = early.stop();
  // By then the library has been told who is signed in.
  setTimeout(() => {
    for (const failure of failures) library.captureException(failure);
  });
  return library;
}

/** Those before the library is there are the ones to know of. */
function collectEarlyFailures() {
  const failures: unknown[] = [];
  const onError = ({ error, message }: ErrorEvent) => failures.push(error ?? message);
  const onRejection = ({ reason }: PromiseRejectionEvent) => failures.push(reason);
  window.addEventListener('error', onError);
  window.addEventListener('unhandledrejection', onRejection);
  return {
    stop() {
      window.removeEventListener('error', onError);
      window.removeEventListener('unhandledrejection', onRejection);
      return failures;
    },
  };
}
