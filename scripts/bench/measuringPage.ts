import { join } from 'node:path';
import type { Browser } from '@playwright/test';
import { bin, fail, root, run, webBuildSettings } from '../project.mjs';

const HTML = `<!doctype html>
<style>
  html, body { height: 100%; margin: 0 }
  #root { display: flex; height: 100% }
</style>
<div id="root"></div>
<script src="/page.js"></script>`;

/**
 * Builds a module of `pages/` as the app is built for its users, on a page of its own. Answers how
 * to open it with a query, on a processor that many times slower than this machine's.
 */
export async function buildMeasuringPage(name: string, slowdown = 4) {
  const script = join(root, '.build', 'bench', `${name}.js`);
  const entry = `scripts/bench/pages/${name}.tsx`;
  const { code, output } = await run(
    bin('expo'),
    [
      'export:embed',
      '--platform=web',
      '--dev=false',
      '--entry-file',
      entry,
      '--bundle-output',
      script,
    ],
    { env: webBuildSettings, quiet: true },
  );
  if (code !== 0) fail(`${output}\nThe page to measure could not be built.`);

  return async (browser: Browser, query: string) => {
    const page = await browser.newPage({ viewport: { width: 390, height: 844 } });
    await page.route('**/page.js', (route) => route.fulfill({ path: script }));
    await page.route('**/?*', (route) => route.fulfill({ contentType: 'text/html', body: HTML }));
    const device = await page.context().newCDPSession(page);
    await device.send('Emulation.setCPUThrottlingRate', { rate: slowdown });
    await page.goto(`http://localhost/?${query}`);
    return page;
  };
}
