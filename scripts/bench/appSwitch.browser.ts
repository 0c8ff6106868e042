/*
 * Times the switch between two apps, once within the frame and once with the bare router, and
 * answers how many times longer the frame takes. Both pages come from one build and are measured
 * in turn within each round, so that their times form pairs. The result is the median of the
 * ratios of these pairs.
 */
import type { Browser, Locator } from '@playwright/test';
import { median, type Result } from './measure';
import { buildMeasuringPage } from './measuringPage';

const ROUNDS = 15;

const SWITCHES = [
  { path: '/orders', app: 'Rurezo', screen: 'Pedidos' },
  { path: '/home', app: 'Inicio', screen: 'Inicio' },
] as const;

/** The frame around the screens may at most double what it takes to move between two of them. */
export async function measure(browser: Browser): Promise<Result[]> {
  const open = await buildMeasuringPage('appSwitch');
  const framed = await open(browser, 'frame');
  await framed.setViewportSize({ width: 1280, height: 800 });
  const bare = await open(browser, '');

  const times: { framed: number; bare: number }[] = [];
  for (let round = 0; round < ROUNDS; round++) {
    for (const { path, app, screen } of SWITCHES) {
      // This press isn't timed; it brings up the app's own navigation, in which the timed button
      // is looked up.
      await framed.getByRole('button', { name: app, exact: true }).first().click();
      const link = framed
        .getByRole('navigation', { name: app, exact: true })
        .getByRole('button', { name: screen, exact: true });
      times.push({
        framed: await timeToFrame(link.last(), path),
        bare: await timeToFrame(bare.getByRole('button', { name: `Open ${path}` }), path),
      });
    }
  }
  // They are slowed, and would keep two processors busy while others are measured.
  await Promise.all([framed.close(), bare.close()]);

  const middle = (page: 'framed' | 'bare') => Math.round(median(times.map((time) => time[page])));
  return [
    {
      name: 'switching apps, from press to first frame, against the bare router',
      ratio: median(times.map((time) => time.framed / time.bare)),
      limit: 2,
      detail: `${middle('framed')} and ${middle('bare')} ms`,
    },
  ];
}

/**
 * Runs within the page, so that the way between test and browser isn't part of the time.
 */
const timeToFrame = (button: Locator, path: string) =>
  button.evaluate(async (element: HTMLElement, label) => {
    // A live collection: screens that are added after the press turn up in it without a new
    // search.
    const elements = document.getElementsByTagName('div');
    const start = performance.now();
    element.click();
    // A screen that is in the document but not displayed has a width of 0 and doesn't count yet.
    do await new Promise(requestAnimationFrame);
    while (![...elements].some((one) => one.ariaLabel === label && one.clientWidth > 0));
    return performance.now() - start;
  }, `Screen ${path}`);
