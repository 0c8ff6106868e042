import type { CDPSession, Page } from '@playwright/test';

const ASK_EVERY_MS = 5000;
/** A busy machine keeps a page that long, too. */
const SILENT_MS = 20_000;
const FRAMES = 12;
/** Of the packed code on both sides of where it stands. */
const SOURCE_LENGTH = 100;

/**
 * Whole runs have met a page that answered nothing any more, and nobody knows why. The next one is stopped for a
 * moment, and tells what it was doing.
 */
export async function watchSilence(page: Page) {
  const browser = await page.context().newCDPSession(page);
  await browser.send('Debugger.enable');
  browser.on('Debugger.paused', ({ callFrames }) => {
    void tellPlace(browser, page.url(), callFrames.slice(0, FRAMES))
      .then(() => browser.send('Debugger.resume'))
      .catch(() => undefined);
  });
  let askedAt: number | null = null;
  const timer = setInterval(() => {
    if (askedAt === null) {
      askedAt = performance.now();
      const hear = () => {
        askedAt = null;
      };
      void browser.send('Runtime.evaluate', { expression: '1' }).then(hear, hear);
    } else if (performance.now() - askedAt > SILENT_MS) {
      void browser.send('Debugger.pause').catch(() => undefined);
    }
  }, ASK_EVERY_MS);
  timer.unref();
  page.once('close', () => clearInterval(timer));
}

type Frame = {
  functionName: string;
  location: { scriptId: string; lineNumber: number; columnNumber?: number };
};

async function tellPlace(browser: CDPSession, address: string, frames: readonly Frame[]) {
  const places: string[] = [];
  for (const { functionName, location } of frames) {
    const { scriptId, lineNumber, columnNumber = 0 } = location;
    const { scriptSource } = await browser.send('Debugger.getScriptSource', { scriptId });
    const line = scriptSource.split('\n')[lineNumber] ?? '';
    const start = Math.max(0, columnNumber - SOURCE_LENGTH);
    places.push(
      `${functionName || '(no name)'}: ${line.slice(start, columnNumber + SOURCE_LENGTH)}`,
    );
  }
  console.warn(`A page is silent: ${address}\n${places.join('\n')}`);
}
