/*
 * Keeps documents and gallery in step with the repository: paths named in the listed READMEs must
 * exist, and components exported by the UI index must appear as JSX in some gallery file.
 */
import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

const root = join(__dirname, '..');

it.each(['README.md', 'docs/first-restaurant.md', 'src/core/writes/README.md'])(
  '%s names only what is there',
  (file) => {
    const text = readFileSync(join(root, file), 'utf8');
    // The match must end on a word character, so the full stop after a path at the end of a
    // sentence stays out.
    const named = text.match(/\b(?:src|demo|docs|e2e|scripts|tests)\/[\w./-]*\w/g) ?? [];
    expect(named.length).toBeGreaterThan(0);
    expect(named.filter((path) => !existsSync(join(root, path)))).toEqual([]);
  },
);

it('the gallery shows what the design system has to draw', () => {
  const read = (file: string) => readFileSync(join(root, 'src', 'ui', file), 'utf8');
  const parts = [...read('index.ts').matchAll(/ from '\.\/[\w-]+\/([A-Z]\w+)'/g)].map(
    ([, name]) => name,
  );
  const shown = readdirSync(join(root, 'src', 'ui', 'gallery')).map((file) =>
    read(`gallery/${file}`),
  );
  // They stand around every page, or are a part of every sheet.
  const frames = ['Marquee', 'OverlayHost', 'Screen', 'SheetHeader', 'ToastHost'];
  // The whole list is compared, so a frame that the gallery starts to draw fails too.
  const missing = parts.filter((name) => !shown.some((text) => RegExp(`<${name}\\b`).test(text)));
  expect(missing.sort()).toEqual(frames);
});
