import { createReporter } from './createReporter';
import type { CrashReporting } from './types';

export const crashReporting = {
  start(options) {
    const early = collectEarlyFailures();
    const loading = import('@sentry/browser').then((library) => {
      library.init(options);
      for (const failure of early.stop()) library.captureException(failure);
      return library;
    });
    return createReporter((call) => void loading.then(call).catch(() => undefined));
  },
} satisfies CrashReporting;

/** The library is large and comes after the app, yet the first failures are the ones to know of. */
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
