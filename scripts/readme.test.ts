import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

const root = join(__dirname, '..');

it('the README names only what is there', () => {
  const text = readFileSync(join(root, 'README.md'), 'utf8');
  const named = text.match(/\b(?:src|demo|e2e|scripts|tests)\/[\w./-]*\w/g) ?? [];
  expect(named.length).toBeGreaterThan(0);
  expect(named.filter((path) => !existsSync(join(root, path)))).toEqual([]);
});
