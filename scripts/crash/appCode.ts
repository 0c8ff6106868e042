import { execFileSync } from 'node:child_process';
import { mkdirSync, renameSync } from 'node:fs';
import { join } from 'node:path';

const root = join(__dirname, '../..');
const folder = join(root, '.build/crash');

const OPTIONS = [
  '--bundle',
  '--platform=node',
  '--jsx=automatic',
  '--tsconfig=tests/device/tsconfig.json',
  '--alias:react-native=react-native-web',
  '--resolve-extensions=.web.ts,.ts,.web.tsx,.tsx,.web.js,.mjs,.js,.json',
  '--main-fields=browser,module,main',
  '--define:process.env.NODE_ENV="production"',
  '--define:__DEV__=false',
  ...['png', 'ttf', 'mp3', 'wav'].map((type) => `--loader:.${type}=empty`),
  '--log-level=error',
];

let built: string | undefined;

/** The app in one file, which starts in a tenth of the time that its many files take. */
export function appCode(): string {
  built ??= build();
  return built;
}

function build(): string {
  const file = join(folder, 'app.js');
  const draft = join(folder, `app.${process.pid}.js`);
  mkdirSync(folder, { recursive: true });
  const compiler = join(root, 'node_modules/.bin/esbuild');
  execFileSync(compiler, ['scripts/crash/app.ts', `--outfile=${draft}`, ...OPTIONS], { cwd: root });
  // Whoever builds the same at this moment must not read half of it.
  renameSync(draft, file);
  return file;
}
