import { TurboModuleRegistry } from 'react-native';
import { createReporter } from './createReporter';
import type { CrashReporting } from './types';

export const crashReporting = {
  start(options) {
    if (!TurboModuleRegistry.get('RNSentry')) return null;
    // Loaded here, so that a build without an address for its reports never pays for it.
    const library: typeof import('@sentry/react-native') = require('@sentry/react-native');
    library.init(options);
    return createReporter((call) => call(library));
  },
} satisfies CrashReporting;
