// What start, test, dev and bench share. Plain Node.js: it runs before anything is installed.
import { spawn, spawnSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import {
  accessSync,
  constants,
  existsSync,
  mkdirSync,
  readdirSync,
  readFileSync,
  renameSync,
  rmSync,
  statSync,
  writeFileSync,
} from 'node:fs';
import { delimiter, dirname, join, relative } from 'node:path';
import { fileURLToPath } from 'node:url';

export const root = join(dirname(fileURLToPath(import.meta.url)), '..');
export const webRoot = join(root, '.build', 'web');

const WEB_SOURCES = [
  'src',
  'assets',
  'public',
  'app.config.ts',
  'babel.config.js',
  'metro.config.js',
  'package.json',
  'package-lock.json',
];
/** Made for tests: without windows, the same stories take a quarter less. */
const HEADLESS_CHROMIUM = 'chromium-headless-shell';
const CHROMIUM_NAMES = [
  HEADLESS_CHROMIUM,
  'chromium',
  'chromium-browser',
  'google-chrome',
  'google-chrome-stable',
];

// The same build serves every port: the app asks the address that it came from.
const WEB_SETTINGS = {
  KOVA_API_URL: '/api',
  KOVA_WS_URL: '/',
  KOVA_FEATURE_DTE: 'true',
  EXPO_OFFLINE: '1',
};
export const webBuildSettings = { ...WEB_SETTINGS, CI: '1', NODE_ENV: 'production' };

export const fail = (message) => {
  console.error(message);
  process.exit(1);
};

/** Runs a command to its end and resolves with its exit code and, when asked, what it printed. */
export const run = (command, args, { env = {}, quiet = false } = {}) =>
  new Promise((resolve, reject) => {
    const child = spawn(command, args, {
      cwd: root,
      env: { ...process.env, ...env },
      stdio: ['ignore', quiet ? 'pipe' : 'inherit', quiet ? 'pipe' : 'inherit'],
    });
    const printed = [];
    child.stdout?.on('data', (text) => printed.push(text));
    child.stderr?.on('data', (text) => printed.push(text));
    child.on('error', reject);
    child.on('close', (code) =>
      resolve({ code: code ?? 1, output: Buffer.concat(printed).toString() }),
    );
  });

export const bin = (name) => join(root, 'node_modules', '.bin', name);

const modifiedAt = (path) => (existsSync(path) ? statSync(path).mtimeMs : 0);

const LOCK_FILE = join(root, 'package-lock.json');
/** Which lock file the packages at hand are from. It goes along when somebody copies the project. */
const INSTALLED_FROM = join(root, 'node_modules', '.installed-from');

const hashOfLockFile = () => createHash('sha256').update(readFileSync(LOCK_FILE)).digest('hex');

const arePackagesInstalled = () => {
  if (existsSync(INSTALLED_FROM)) return readFileSync(INSTALLED_FROM, 'utf8') === hashOfLockFile();
  // Somebody installed them by hand.
  const isNewer =
    modifiedAt(join(root, 'node_modules', '.package-lock.json')) >= modifiedAt(LOCK_FILE);
  if (isNewer) writeFileSync(INSTALLED_FROM, hashOfLockFile());
  return isNewer;
};

export const installDependencies = async () => {
  const [major, minor] = process.versions.node.split('.').map(Number);
  if (major < 20 || (major === 20 && minor < 19)) {
    fail(`Node.js 20.19 or newer is needed; this is ${process.versions.node}.`);
  }
  if (arePackagesInstalled()) return;
  console.log('Installing packages …');
  const { code, output } = await run('npm', ['ci', '--no-audit', '--no-fund'], { quiet: true });
  if (code !== 0) fail(`${output}\nThe packages could not be installed.`);
  writeFileSync(INSTALLED_FROM, hashOfLockFile());
};

const filesBelow = (path) => {
  if (!existsSync(path)) return [];
  if (statSync(path).isFile()) return [path];
  return readdirSync(path)
    .sort()
    .flatMap((name) => filesBelow(join(path, name)));
};

const stateOfWebSources = () => {
  const hash = createHash('sha256').update(JSON.stringify(WEB_SETTINGS));
  for (const file of WEB_SOURCES.flatMap((source) => filesBelow(join(root, source)))) {
    if (/\.test\.tsx?$/.test(file)) continue;
    hash.update(relative(root, file)).update('\0').update(readFileSync(file)).update('\0');
  }
  return hash.digest('hex');
};

/**
 * The bundler lets the page run what any two late screens share before the app starts: a fifth of all code,
 * of which the first screen uses next to nothing. The app itself runs it with the first of them.
 */
const letSharedCodeWait = (page) => {
  const html = readFileSync(page, 'utf8');
  const late = html.replace(
    /<script src="([^"]*\/__common-[^"]*)" defer><\/script>/,
    '<link rel="preload" as="script" fetchpriority="low" href="$1" />',
  );
  if (late === html) fail('The page names no file of shared code.');
  writeFileSync(page, late);
};

/** The web app as a folder of files. */
export const exportWebApp = async (folder, env) => {
  const options = ['export', '-p', 'web', '--output-dir', relative(root, folder)];
  const { code, output } = await run(bin('expo'), options, { env, quiet: true });
  if (code !== 0) {
    rmSync(folder, { recursive: true, force: true });
    fail(`${output}\nThe web app could not be built.`);
  }
  letSharedCodeWait(join(folder, 'index.html'));
};

/** Builds the web app unless the build at hand was made from exactly this source. */
export const buildWebApp = async () => {
  const stamp = join(webRoot, '.source');
  const state = stateOfWebSources();
  if (existsSync(stamp) && readFileSync(stamp, 'utf8') === state) return;
  console.log('Building the web app …');
  const fresh = `${webRoot}-${process.pid}`;
  mkdirSync(dirname(webRoot), { recursive: true });
  await exportWebApp(fresh, webBuildSettings);
  writeFileSync(join(fresh, '.source'), state);
  rmSync(webRoot, { recursive: true, force: true });
  renameSync(fresh, webRoot);
};

const isExecutable = (path) => {
  try {
    accessSync(path, constants.X_OK);
    return statSync(path).isFile();
  } catch {
    return false;
  }
};

const findChromium = () => {
  const set = process.env.CHROMIUM_PATH;
  if (set) return isExecutable(set) ? set : fail(`CHROMIUM_PATH names no program: ${set}`);
  return (process.env.PATH ?? '')
    .split(delimiter)
    .flatMap((folder) => CHROMIUM_NAMES.map((name) => join(folder, name)))
    .find(isExecutable);
};

/** Ubuntu has no package of the one without windows. */
const installChromium = () => {
  console.log('Installing Chromium …');
  const env = { ...process.env, DEBIAN_FRONTEND: 'noninteractive' };
  const apt = (...args) => spawnSync('apt-get', args, { stdio: 'ignore', env }).status === 0;
  apt('update', '-qq');
  for (const name of [HEADLESS_CHROMIUM, 'chromium']) {
    if (apt('install', '-y', '-qq', '--no-install-recommends', name) && findChromium()) return;
  }
};

/**
 * The browser for tests and measurements; on Debian and Ubuntu, root gets it installed. People keep the one
 * that they have, and CI takes the fast one.
 */
export const provideChromium = () => {
  const found = findChromium();
  const isGoodEnough =
    found && (!process.env.CI || process.env.CHROMIUM_PATH || found.endsWith(HEADLESS_CHROMIUM));
  if (isGoodEnough) return found;
  if (process.getuid?.() === 0 && existsSync('/usr/bin/apt-get')) installChromium();
  return (
    findChromium() ??
    fail('The browser tests need Chromium: install it, or name it in CHROMIUM_PATH.')
  );
};
