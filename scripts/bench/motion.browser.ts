import type { Browser } from '@playwright/test';
import { startDemo } from '#demo/startDemo';
import { buildWebApp, webRoot } from '../project.mjs';
import { median, type Result } from './measure';
import { openTill, sell, workOf } from './till';

const ROUNDS = 5;
/** Until then, things move to tell of the sale. */
const MOVING_MS = 2000;
const WATCHED_MS = 8000;

type Work = Awaited<ReturnType<typeof workOf>>;

/** A page at rest may do nothing at all. A second of movement and a hundredth of the processor are as good as that. */
const AS_GOOD_AS_REST: Work = { styleChanges: 60, milliseconds: WATCHED_MS / 100 };

/** What moved after a sale comes to rest, on a device with motion as people have it. */
export async function measure(browser: Browser): Promise<Result[]> {
  await buildWebApp();
  return [...(await compareWithRest(browser, true)), ...(await compareWithRest(browser, false))];
}

async function compareWithRest(browser: Browser, hasNetwork: boolean): Promise<Result[]> {
  const busy = await openOwnTill(browser);
  const idle = await openOwnTill(browser);
  for (const { page, demo } of [busy, idle]) {
    await sell(page);
    demo.switches.setOffline(!hasNetwork);
  }
  const rounds: { sale: Work; rest: Work }[] = [];
  for (let round = 0; round < ROUNDS; round++) {
    await sell(busy.page);
    await busy.page.waitForTimeout(MOVING_MS);
    const [sale, rest] = await Promise.all([workWhileWatched(busy), workWhileWatched(idle)]);
    rounds.push({ sale, rest });
  }
  for (const { page, demo } of [busy, idle]) {
    await page.close();
    await demo.close();
  }
  const compare = (what: keyof Work, name: string, limit: number): Result => {
    const middle = (side: 'sale' | 'rest') => median(rounds.map((round) => round[side][what]));
    const counted = (side: 'sale' | 'rest') => Math.max(middle(side), AS_GOOD_AS_REST[what]);
    const network = hasNetwork ? 'with' : 'without';
    return {
      name: `${name} from the second to the tenth second after a sale ${network} network, against a page at rest`,
      ratio: counted('sale') / counted('rest'),
      limit,
      detail: `${Math.round(middle('sale'))} and ${Math.round(middle('rest'))}`,
    };
  };
  return [
    compare('styleChanges', 'changes of style', 4),
    compare('milliseconds', "the processor's work", 6),
  ];
}

/** With a service of its own: what one of them sells would move the other. */
async function openOwnTill(browser: Browser) {
  const demo = await startDemo({ webRoot });
  return { demo, ...(await openTill(browser, demo, { hasMotion: true })) };
}

async function workWhileWatched({ page, device }: Awaited<ReturnType<typeof openOwnTill>>) {
  const before = await workOf(device);
  await page.waitForTimeout(WATCHED_MS);
  const after = await workOf(device);
  return {
    styleChanges: after.styleChanges - before.styleChanges,
    milliseconds: after.milliseconds - before.milliseconds,
  };
}
