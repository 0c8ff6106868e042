import { existsSync } from 'node:fs';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import '@/core/session/writeBehindStorage';
import type { BusinessSession } from '@/core/session/types';
import { SAMPLE_PASSWORD } from '../../demo/seed/people';
import { type Demo, startDemo } from '../../demo/startDemo';
import { findProblems } from './findProblems';
import { createRandom, type Random } from './random';
import { BOLDO, sampleSale } from './sampleSales';
import { createTablet, type Tablet } from './tablet';

type Shift = {
  seed: number;
  sales: number;
  /** How often the app is killed. */
  crashes: number;
  /** The share of answers that get lost after the server has done the work. */
  lostAnswers: number;
};

type Outcome = {
  /** What is wrong on the server once everything has been sent. */
  problems: string[];
  crashes: number;
};

/** In memory where the system offers it: only the app dies, not the machine. */
const disk = existsSync('/dev/shm') ? '/dev/shm' : tmpdir();

/** By then a cashier would give up as well. */
const MAX_RETRIES = 200;

/**
 * Sells with and without a network on a tablet whose app is killed over and over: while it stores a
 * sale, while it sends, and after the server has received a request but before it can answer.
 */
export async function crashShift(shift: Shift): Promise<Outcome> {
  const demo = await startDemo();
  const folder = await mkdtemp(join(disk, 'kova-crash-'));
  const session = await signIn(demo);
  const tablet = createTablet(folder, { do: 'start', apiUrl: demo.apiUrl, session });
  try {
    return await work(shift, demo, tablet);
  } finally {
    tablet.close();
    await demo.close();
    await rm(folder, { recursive: true, force: true });
  }
}

async function work(shift: Shift, demo: Demo, tablet: Tablet): Promise<Outcome> {
  const random = createRandom(shift.seed);
  const sales = Array.from({ length: shift.sales }, (_, index) =>
    sampleSale(`sale ${index} of ${shift.seed}`, BOLDO, random),
  );
  const killer = createKiller(shift, random, tablet);
  demo.switches.add({
    path: '**',
    times: Number.POSITIVE_INFINITY,
    lose: 'answer',
    when: () => {
      killer.count();
      return random.chance(shift.lostAnswers);
    },
  });

  let isLineUp = false;
  for (const sale of sales) {
    if (random.chance(0.1)) isLineUp = !isLineUp;
    // The cart is still there after a crash, so the cashier charges the same sale again.
    for (let isStored = false; !isStored; ) {
      await tablet.perform({ do: 'setLine', isUp: isLineUp });
      const answer = tablet.perform({ do: 'sell', sale });
      killer.count();
      isStored = (await answer) !== null;
    }
  }

  for (let retry = 0; retry < MAX_RETRIES; retry++) {
    await tablet.perform({ do: 'setLine', isUp: true });
    if ((await tablet.perform({ do: 'retryAll' })) === 0) break;
  }
  return { problems: findProblems(demo.state, sales), crashes: shift.crashes - killer.left() };
}

/** Strikes at a random sale or call: at once, or a few milliseconds into it. */
function createKiller({ crashes, sales }: Shift, random: Random, tablet: Tablet) {
  const plan = () => ({
    // There are more than four calls for each sale.
    after: 1 + random.below((6 * sales) / crashes),
    delayMs: random.below(4),
  });
  let left = crashes;
  let next = plan();
  return {
    count() {
      if (left === 0) return;
      next.after -= 1;
      if (next.after > 0) return;
      left -= 1;
      if (next.delayMs === 0) tablet.kill();
      else setTimeout(tablet.kill, next.delayMs);
      next = plan();
    },
    left: () => left,
  };
}

async function signIn({ apiUrl }: Demo): Promise<BusinessSession> {
  const answer = await fetch(`${apiUrl}/auth/login`, {
    method: 'POST',
    body: JSON.stringify({ email: BOLDO.email, password: SAMPLE_PASSWORD }),
  });
  return (await answer.json()) as BusinessSession;
}
