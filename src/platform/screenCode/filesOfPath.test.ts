/*
 * Checks which files a path needs and in what order: the screen first, then its layouts as the
 * list has them.
 */
import { filesOfPath } from './filesOfPath';

const FILES = [
  './_layout.tsx',
  './index.tsx',
  './(auth)/_layout.tsx',
  './(auth)/login.tsx',
  './(app)/_layout.tsx',
  './(app)/orders/_layout.tsx',
  './(app)/orders/index.tsx',
  './(app)/orders/[id].tsx',
  './(app)/orders/history.tsx',
];

// "/orders/history" fits `[id].tsx` as well, so its row shows that an exact route wins.
test.each([
  ['/login', ['./(auth)/login.tsx', './_layout.tsx', './(auth)/_layout.tsx']],
  ['/orders', ['./(app)/orders/index.tsx']],
  ['/orders/history', ['./(app)/orders/history.tsx']],
  ['/orders/4711', ['./(app)/orders/[id].tsx']],
])('%s is drawn with %j', (path, expected) => {
  const layouts = ['./_layout.tsx', './(app)/_layout.tsx', './(app)/orders/_layout.tsx'];
  expect(filesOfPath(FILES, path)).toEqual(
    expected.length > 1 ? expected : [...expected, ...layouts],
  );
});
