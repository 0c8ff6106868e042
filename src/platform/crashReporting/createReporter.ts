/*
 * Passes each call of the app's reporter on to the library through `use`, which decides when the
 * library gets it: at once, or only after it has loaded.
 */
import type { CrashReporter } from './types';

/** What the library's native and browser editions have in common. */
type Library = Pick<
  typeof import('@sentry/browser'),
  'setUser' | 'setTags' | 'addBreadcrumb' | 'captureException' | 'captureMessage'
>;

export const createReporter = (use: (call: (library: Library) => void) => void): CrashReporter => ({
  // An empty id clears the user, just as null does.
  setUser: (id) => use((library) => library.setUser(id ? { id } : null)),
  setTags: (tags) => use((library) => library.setTags(tags)),
  addBreadcrumb: (breadcrumb) => use((library) => library.addBreadcrumb(breadcrumb)),
  captureException: (error) => use((library) => library.captureException(error)),
  captureError: (message) => use((library) => library.captureMessage(message, 'error')),
});
