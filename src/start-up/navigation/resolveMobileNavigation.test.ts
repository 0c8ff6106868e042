/*
 * Checks how paths become routes: branch selection gives null while a branch is being chosen
 * already, and a path such as '/nowhere' comes back unchanged.
 */
import { resolveMobileNavigation } from './resolveMobileNavigation';

test.each([
  ['/auth/select-branch', '/home', '/(app)/select-branch'],
  ['/auth/select-branch', '/select-branch', null],
  ['/auth/select-branch', '/onboarding/branch-setup', null],
  ['/auth/mfa-setup', '/select-branch', '/(app)/account'],
  ['/pos/history', '/home', '/orders/historial'],
  ['/(auth)/businesses', '/home', '/(auth)/businesses'],
  ['/nowhere', '/home', '/nowhere'],
])('%s asked for on %s opens %s', (path, currentPath, route) => {
  expect(resolveMobileNavigation(path, currentPath)).toBe(route);
});
