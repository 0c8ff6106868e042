/*
 * Measures the cashier's steps on a phone-sized page, with a long menu against a short one: a tap
 * until the cart changes, a search until its result, and a start without network. Three demos run
 * side by side, and the short menu is the baseline for both long ones. Their pages stay open
 * through all rounds, so each timed step has to leave its page ready for the next. The start comes
 * last because it loads its page anew and leaves that demo offline.
 */
import type { Browser, Page } from '@playwright/test';
import { productId } from '#demo/seed/catalog';
import { type Demo, startDemo } from '#demo/startDemo';
import { storeSession } from '../../e2e/fixtures';
import { buildWebApp, webRoot } from '../project.mjs';
import { median, type Result } from './measure';

const ROUNDS = 15;
const STARTS = 5;
/** How much slower than this machine's processor the page runs. */
const SLOWDOWN = 4;

/** Stands first in every list, and no other is called so. */
const PRODUCT = 'Abrelatas';
/**
 * Every product on sale except the renamed one. A search for PRODUCT must make all of these
 * vanish, which is how timeToResult knows that it is done.
 */
const OTHER_PRODUCT = `[id^="sell-"]:not([aria-label^="${PRODUCT}"])`;

/** A long menu may not slow down the cashier, nor a network that is gone. */
export async function measure(browser: Browser): Promise<Result[]> {
  await buildWebApp();
  const demos = {
    few: await startDemo({ webRoot }),
    many: await startDemo({ webRoot, situation: 'thousand-products' }),
    most: await startDemo({ webRoot, situation: 'years' }),
  };
  const few = await openTerminal(browser, demos.few);
  const many = await openTerminal(browser, demos.many);
  const most = await openTerminal(browser, demos.most);
  // Times the short and the long menu in turn on the pages already open, and takes the ratio
  // within each round. The function passed as time must therefore undo what it opens, such as a
  // dialog or the search.
  const compare = async (
    name: string,
    limit: number,
    time: (page: Page) => Promise<number>,
    [long, products]: readonly [Page, string],
  ) => {
    const times: { few: number; long: number }[] = [];
    for (let round = 0; round < ROUNDS; round++) {
      times.push({ few: await time(few), long: await time(long) });
    }
    const middle = (side: 'few' | 'long') => Math.round(median(times.map((one) => one[side])));
    return {
      name: `${name} with ${products} products, against ${demos.few.state.products.size}`,
      ratio: median(times.map((one) => one.long / one.few)),
      limit,
      detail: `${middle('long')} and ${middle('few')} ms`,
    };
  };
  // Awaited one by one: steps running at once would compete for the processor and spoil each
  // other's times.
  const results = [
    await compare('from a tap to the line in the cart', 1.2, timeToLine, [many, '1,000']),
    await compare('from a key of the search to its result', 1.5, timeToResult, [many, '1,000']),
    await compare('from a key of the search to its result', 1.5, timeToResult, [most, '3,000']),
    await compareStarts(many, demos.many),
  ];
  await Promise.all([few, many, most, ...Object.values(demos)].map((one) => one.close()));
  return results;
}

async function openTerminal(browser: Browser, demo: Demo) {
  // Renamed before the page is opened, so that the app reads the new name. If the seed lacks the
  // dish, the name lands on a throwaway object, and the wait for the button below runs out.
  Object.assign(demo.state.products.get(productId('Arroz graneado')) ?? {}, { name: PRODUCT });
  const page = await browser.newPage({
    baseURL: demo.url,
    viewport: { width: 390, height: 844 },
    reducedMotion: 'reduce',
  });
  const device = await page.context().newCDPSession(page);
  // Stays in force for this page, and so slows down every step measured on it later.
  await device.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
  await storeSession(page, demo, 'caja@boldo.test');
  await page.goto('/pos');
  await page.getByRole('button', { name: 'Cerrar menú' }).click();
  await page.getByRole('button', { name: PRODUCT }).waitFor();
  return page;
}

/** The two taps that it takes, without the cashier's time between them. */
async function timeToLine(page: Page) {
  // Runs in the page, where the constants of this module don't exist; the name has to be handed
  // in.
  const time = await page.evaluate(async (name) => {
    const cart = '[aria-label="Dock"] [aria-label^="Carrito"]';
    // The cart's label is the sign that the line has arrived: the second loop ends as soon as it
    // differs from this one.
    const before = document.querySelector(cart)?.ariaLabel;
    const start = performance.now();
    document.querySelector<HTMLElement>(`[aria-label^="${name}"]`)?.click();
    // Leaves out dialogs inside an inert part of the page and buttons that are still disabled,
    // since a click there would add nothing and the second loop would wait forever.
    const ready = '[role=dialog]:not([inert] *) [role=button]:not([aria-disabled=true])';
    let add: HTMLElement | undefined;
    do {
      await new Promise(requestAnimationFrame);
      const buttons = [...document.querySelectorAll<HTMLElement>(ready)];
      add = buttons.find(({ textContent }) => textContent?.startsWith('Agregar'));
    } while (!add);
    add.click();
    do await new Promise(requestAnimationFrame);
    while (document.querySelector(cart)?.ariaLabel === before);
    return performance.now() - start;
  }, PRODUCT);
  // Outside the measured time. Without this wait the next round could find the old dialog and
  // press its button.
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  return time;
}

/** Until the last of the products that were in sight has gone. */
async function timeToResult(page: Page) {
  await page.getByRole('button', { name: 'Buscar producto' }).click();
  // The text is inserted wherever the focus is, so the field must have it before the clock starts.
  await page.locator('input:focus').waitFor();
  // Other products must be in sight first. With none, there would be nothing to watch and the loop
  // would end after one frame.
  await page.locator(OTHER_PRODUCT).last().waitFor();
  const time = await page.evaluate(
    async ([others, text]) => {
      // The list uses its rows again for other products.
      const last = [...document.querySelectorAll(others)].at(-1)?.id;
      const start = performance.now();
      // Puts in the whole word as a single input, so one change of the search is timed and not one
      // per letter.
      document.execCommand('insertText', false, text);
      do await new Promise(requestAnimationFrame);
      while (last && document.getElementById(last));
      return performance.now() - start;
    },
    [OTHER_PRODUCT, PRODUCT] as const,
  );
  // Brings the full list back, on which the next round depends.
  await page.getByRole('button', { name: 'Cerrar búsqueda' }).click();
  return time;
}

/** From a stored session to a product that can be tapped, against the frame around it. */
async function compareStarts(page: Page, demo: Demo): Promise<Result> {
  // The ratio here is between two moments of the same start, not between two menus. A frame at
  // 1000 ms and a product at 1080 ms give 1.08, which stays within 1.1.
  const times: { frame: number; product: number }[] = [];
  for (let round = 0; round < STARTS; round++) times.push(await start(page, demo));
  const middle = (part: 'frame' | 'product') => Math.round(median(times.map((one) => one[part])));
  return {
    name: 'start without network to a product of 1,000 that can be tapped, against the bare app',
    ratio: median(times.map(({ frame, product }) => product / frame)),
    limit: 1.1,
    detail: `${middle('product')} and ${middle('frame')} ms`,
  };
}

/**
 * The round before has left the demo offline, so it is switched on again while the session is
 * stored, and off before the page opens.
 */
async function start(page: Page, demo: Demo) {
  demo.switches.setOffline(false);
  await storeSession(page, demo, 'caja@boldo.test');
  demo.switches.setOffline(true);
  await page.goto('/pos', { waitUntil: 'commit' });
  return page.evaluate(async (name) => {
    const seen = { frame: 0, product: 0 };
    while (!seen.product) {
      await new Promise(requestAnimationFrame);
      // Read once per frame, so a dock and a product that appear together get the same time and a
      // ratio of exactly 1.
      const now = performance.now();
      if (!seen.frame && document.querySelector('[aria-label="Dock"]')) seen.frame = now;
      if (document.querySelector(`[aria-label^="${name}"]`)) seen.product = now;
    }
    return seen;
  }, PRODUCT);
}
