import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import {
  type BrowserContext,
  type BrowserContextOptions,
  chromium,
  type PlaywrightTestOptions,
  type PlaywrightWorkerOptions,
} from '@playwright/test';

type Options = BrowserContextOptions &
  Partial<Pick<PlaywrightWorkerOptions, 'launchOptions'>> &
  Partial<Pick<PlaywrightTestOptions, 'contextOptions'>>;

/**
 * The browser of all tests of a worker: it compiles the app once and keeps the result. Each test finds
 * it as a new device.
 */
export async function openBrowserProfile(options: Options, origin: string) {
  const folder = await mkdtemp(join(tmpdir(), 'till-'));
  let isClockSet = false;

  async function launch() {
    const context = await chromium.launchPersistentContext(folder, {
      ...options,
      ...options.contextOptions,
      ...options.launchOptions,
    });
    const { clock } = context;
    const install = clock.install.bind(clock);
    // A context never gives up a clock that was put into it.
    clock.install = (...time) => {
      isClockSet = true;
      return install(...time);
    };
    return context;
  }

  async function forget(context: BrowserContext) {
    const [first, ...others] = context.pages();
    for (const page of others) await page.close();
    const page = first ?? (await context.newPage());
    await page.goto('about:blank');
    const browser = await context.newCDPSession(page);
    await browser.send('Storage.clearDataForOrigin', { origin, storageTypes: 'all' });
    await browser.detach();
    await context.clearCookies();
    await context.clearPermissions();
    await context.unrouteAll({ behavior: 'ignoreErrors' });
    await context.setOffline(false);
  }

  let context = await launch();

  return {
    /** An empty device. */
    async newDevice() {
      if (isClockSet) {
        await context.close();
        isClockSet = false;
        context = await launch();
      }
      await forget(context);
      return context;
    },
    async close() {
      await context.close();
      await rm(folder, { recursive: true, force: true, maxRetries: 3 });
    },
  };
}
