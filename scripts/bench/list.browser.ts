import type { Browser, Page } from '@playwright/test';
import { median, type Result } from './measure';
import { buildMeasuringPage } from './measuringPage';

const ROUNDS = 9;
const FRAMES_PER_ROUND = 60;
/** A brisk flick. */
const PIXELS_PER_FRAME = 40;
/**
 * Both lists are scrolled to and fro between the same rows. Those drawn ahead reach neither end of
 * the short list there, which would make it cheaper.
 */
const TURNS = { top: 800, bottom: 1300 };

/** A long list may cost no more than a short one. */
export async function measure(browser: Browser): Promise<Result[]> {
  // Slowed down, the browser's own painting of a long page would be most of the difference.
  const open = await buildMeasuringPage('list', 1);
  const short = await open(browser, 'rows=50');
  const long = await open(browser, 'rows=1000');

  const frames: { short: number; long: number }[] = [];
  for (let round = 0; round < ROUNDS; round++) {
    frames.push({ short: await scroll(short), long: await scroll(long) });
  }
  const rows = { short: await countRows(short), long: await countRows(long) };
  await short.close();
  await long.close();
  const dropped = (list: 'short' | 'long') =>
    Math.round(frames.reduce((sum, round) => sum + round[list] - FRAMES_PER_ROUND, 0));
  return [
    {
      name: 'rows that a list of 1,000 keeps in the page, against one of 50',
      ratio: rows.long / rows.short,
      limit: 1.2,
      detail: `${rows.long} and ${rows.short} rows`,
    },
    {
      name: 'frames that a scroll takes in a list of 1,000, against one of 50',
      ratio: median(frames.map((round) => round.long / round.short)),
      // Now and then a frame is lost to whatever else the machine does.
      limit: 1.1,
      detail: `${dropped('long')} and ${dropped('short')} of ${ROUNDS * FRAMES_PER_ROUND} dropped`,
    },
  ];
}

const countRows = (page: Page) => page.getByRole('button').count();

/** Scrolls a little in every frame that is drawn, and answers how many there was time for. */
async function scroll(page: Page) {
  await page.getByRole('button').first().waitFor();
  return page.evaluate(
    async ({ frames, pixels, turns }) => {
      const list = [...document.querySelectorAll('*')].find(
        (element) =>
          element.scrollHeight > element.clientHeight &&
          getComputedStyle(element).overflowY === 'auto',
      );
      if (!list) throw new Error('Nothing to scroll');
      const start = await new Promise<number>(requestAnimationFrame);
      let now = start;
      let step = pixels;
      for (let frame = 0; frame < frames; frame++) {
        if (list.scrollTop > turns.bottom) step = -pixels;
        if (list.scrollTop < turns.top) step = pixels;
        list.scrollTop += step;
        now = await new Promise<number>(requestAnimationFrame);
      }
      return ((now - start) * 60) / 1000;
    },
    { frames: FRAMES_PER_ROUND, pixels: PIXELS_PER_FRAME, turns: TURNS },
  );
}
