import { readdirSync, statSync } from 'node:fs';
import { join, parse } from 'node:path';
import type { Browser, Page } from '@playwright/test';
import { startDemo } from '#demo/startDemo';
import { storeSession } from '../../e2e/fixtures';
import { buildWebApp, root, webRoot } from '../project.mjs';
import type { Result } from './measure';

type Script = Awaited<ReturnType<Page['coverage']['stopJSCoverage']>>[number];

const CODE = join(webRoot, '_expo', 'static', 'js', 'web');

/** The first screen waits for its own code, not for that of all others. */
export async function measure(browser: Browser): Promise<Result[]> {
  await buildWebApp();
  const scripts = await loadFirstScreen(browser);
  const loaded = sum(scripts.map(sizeOf));
  const shipped = sum(readdirSync(CODE).map((file) => statSync(join(CODE, file)).size));
  const ofOthers = sum(scripts.filter(isOfOtherScreen).map(sizeOf));
  const idle = sum(scripts.map(idleCode));
  return [
    {
      name: 'code of other screens loaded with the first signed-in one, against all loaded',
      ratio: ofOthers / loaded,
      limit: 0,
      detail: `${megabytes(loaded)} of ${megabytes(shipped)} MB loaded`,
    },
    {
      // What late screens share has a file of its own. A library or a big sheet that the start brings
      // shows here: import it on demand.
      name: 'code that the first signed-in screen loads and leaves alone, against all loaded',
      ratio: idle / loaded,
      limit: 0.02,
      detail: `${megabytes(idle)} MB`,
    },
  ];
}

async function loadFirstScreen(browser: Browser) {
  const demo = await startDemo({ webRoot });
  const page = await browser.newPage({ baseURL: demo.url, viewport: { width: 390, height: 844 } });
  await storeSession(page, demo, 'duena@boldo.test');
  await page.addInitScript(noteFirstScripts);
  await page.coverage.startJSCoverage();
  await page.goto('/');
  await page.getByRole('button', { name: 'Vender' }).first().waitFor();
  const scripts = await page.coverage.stopJSCoverage();
  const first = await page.evaluate(() => (window as unknown as Noted).firstScripts);
  await page.close();
  await demo.close();
  return scripts.filter(({ url }) => first.includes(url));
}

type Noted = { firstScripts: string[] };

/** Those that have run before the screen is there. The app fetches all others right after it. */
function noteFirstScripts() {
  const firstScripts: string[] = [];
  Object.assign(window, { firstScripts });
  document.addEventListener(
    'load',
    ({ target }) => {
      const isDrawn = document.querySelector('[aria-label="Vender"]') !== null;
      if (target instanceof HTMLScriptElement && !isDrawn) firstScripts.push(target.src);
    },
    true,
  );
}

/** A screen's file is named after its route. Many are called the same, and can't be told apart. */
const otherScreens = new Set(
  readdirSync(join(root, 'src', 'app'), { recursive: true, encoding: 'utf8' })
    .map((file) => parse(file).name)
    .filter((name) => !['home', 'index', '_layout', '[id]'].includes(name)),
);

const isOfOtherScreen = ({ url }: Script) =>
  otherScreens.has(/([^/]+)-\w+\.js$/.exec(url)?.[1] ?? '');

/** The size of the modules that nothing has asked for yet: the outermost functions of a script. */
function idleCode({ functions }: Script) {
  const [, ...inner] = functions
    .flatMap(({ ranges }) => ranges.slice(0, 1))
    .sort((a, b) => a.startOffset - b.startOffset);
  let idle = 0;
  let end = 0;
  for (const { startOffset, endOffset, count } of inner) {
    if (startOffset < end) continue;
    end = endOffset;
    if (count === 0) idle += endOffset - startOffset;
  }
  return idle;
}

const sizeOf = ({ source = '' }: Script) => source.length;

const sum = (sizes: number[]) => sizes.reduce((total, size) => total + size, 0);

const megabytes = (bytes: number) => (bytes / 1e6).toFixed(2);
