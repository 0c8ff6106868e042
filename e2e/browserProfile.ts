import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout } from 'node:timers/promises';
import {
  type BrowserContext,
  type BrowserContextOptions,
  chromium,
  type Dialog,
  type Page,
  type PlaywrightTestOptions,
  type PlaywrightWorkerOptions,
} from '@playwright/test';
import { checkAccessibility } from './checkAccessibility';
import { lookInFront } from './lookInFront';
import { watchSilence } from './watchSilence';

type Options = BrowserContextOptions &
  Partial<Pick<PlaywrightWorkerOptions, 'launchOptions'>> &
  Partial<Pick<PlaywrightTestOptions, 'contextOptions'>>;

/** After one of these, a page is no longer like a new one. */
const LASTING = ['on', 'addInitScript', 'exposeBinding', 'setViewportSize'] as const;

const WINDOW_MS = 5000;

/** Nobody waits for another page after a press on the browser's button: the app may have answered it. */
async function pressBack(page: Page) {
  const browser = await page.context().newCDPSession(page);
  const { currentIndex, entries } = await browser.send('Page.getNavigationHistory');
  const entry = entries[currentIndex - 1];
  if (entry) await browser.send('Page.navigateToHistoryEntry', { entryId: entry.id });
  await browser.detach();
  return null;
}

/** A window that is closed while it loads may never be gone, and can stop the one that opened it. */
async function closeWindow(window: Page) {
  await window.waitForLoadState('load', { timeout: WINDOW_MS }).catch(() => undefined);
  await Promise.race([window.close(), setTimeout(WINDOW_MS, undefined, { ref: false })]);
}

/** `TEST_SLOWDOWN=4` finds the tests that only hold on a fast machine: pages get a quarter of the processor. */
const SLOWDOWN = Number(process.env.TEST_SLOWDOWN) || 1;

async function slowDown(page: Page) {
  if (SLOWDOWN === 1) return;
  const browser = await page.context().newCDPSession(page);
  // It lasts as long as the session does.
  await browser.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
}

/** Leaves one page, which shows nothing. Whatever was typed is given up. */
export async function leave(page: Page) {
  for (const other of page.context().pages()) if (other !== page) await closeWindow(other);
  const giveUp = (dialog: Dialog) => dialog.accept();
  page.addListener('dialog', giveUp);
  await page.goto('about:blank');
  page.removeListener('dialog', giveUp);
}

/** What it keeps lies in the folder, and is there again at the next start. */
export async function startBrowser(folder: string, options: Options) {
  const context = await chromium.launchPersistentContext(folder, {
    ...options,
    ...options.contextOptions,
    ...options.launchOptions,
  });
  context.pages().forEach(lookInFront);
  context.on('page', lookInFront);
  return context;
}

/**
 * The browser of all tests of a worker: it compiles the app once and keeps the result. Each test finds
 * it as a new device.
 */
export async function openBrowserProfile(options: Options, origin: string) {
  const folder = await mkdtemp(join(tmpdir(), 'till-'));
  let isClockSet = false;
  let lastPage: Page | undefined;

  async function launch() {
    const context = await startBrowser(folder, options);
    const { clock } = context;
    const install = clock.install.bind(clock);
    // A context never gives up a clock that was put into it.
    clock.install = (...time) => {
      isClockSet = true;
      return install(...time);
    };
    return context;
  }

  /** A page that has shown the app before shows it again in half of the time. */
  async function emptyPage(context: BrowserContext) {
    const page = lastPage && !lastPage.isClosed() ? lastPage : await context.newPage();
    await leave(page);
    await page.unrouteAll({ behavior: 'ignoreErrors' });
    await page.mouse.move(0, 0);
    return page;
  }

  async function forget(context: BrowserContext, page: Page) {
    const browser = await context.newCDPSession(page);
    await browser.send('Page.resetNavigationHistory');
    await browser.send('Storage.clearDataForOrigin', { origin, storageTypes: 'all' });
    await browser.detach();
    await context.clearCookies();
    await context.clearPermissions();
    await context.unrouteAll({ behavior: 'ignoreErrors' });
    await context.setOffline(false);
  }

  /** Keeps the page for the next test unless this one leaves marks on it. */
  function watch(page: Page) {
    lastPage = page;
    page.goBack = () => pressBack(page);
    const goTo = page.goto.bind(page);
    page.goto = async (...address) => {
      await checkAccessibility(page);
      return goTo(...address);
    };
    for (const name of LASTING) {
      const change = page[name].bind(page) as (...how: unknown[]) => unknown;
      const changeForGood = (...how: unknown[]) => {
        if (lastPage === page) lastPage = undefined;
        return change(...how);
      };
      Object.assign(page, { [name]: changeForGood });
    }
  }

  let context = await launch();

  return {
    /** The only page of an empty device. */
    async newDevice(hasMotion: boolean) {
      // A browser ends with its last page, and one with a window that won't close is of no more use.
      if (isClockSet || context.pages().length !== 1) {
        await context.close();
        isClockSet = false;
        context = await launch();
      }
      const page = await emptyPage(context);
      await forget(context, page);
      await page.emulateMedia({ reducedMotion: hasMotion ? 'no-preference' : 'reduce' });
      if (lastPage !== page) {
        watch(page);
        await watchSilence(page);
        await slowDown(page);
      }
      return page;
    },
    async close() {
      await context.close();
      await rm(folder, { recursive: true, force: true, maxRetries: 3 });
    },
  };
}
