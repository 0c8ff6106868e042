import { existsSync } from 'node:fs';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import '@/core/device/writeBehindStorage';
import type { Habits } from '#demo/engine/habits';
import { SAMPLE_PASSWORD } from '#demo/seed/people';
import { type Demo, startDemo } from '#demo/startDemo';
import type { BusinessSession } from '@/core/session/types';
import type { OfflineSale } from '@/domain/sales/offline-queue/decisions/offlineSales';
import { type AppWindow, createAppWindow } from './appWindow';
import { findProblems, findStrayCalls, findUntold } from './findProblems';
import { keepPace } from './keepPace';
import { createRandom } from './random';
import {
  breakServer,
  cancelBeforePayment,
  changeTill,
  createKiller,
  openBeachTill,
  putOffNextDay,
  sellBeyondStock,
  tearRecord,
} from './sabotage';
import { BOLDO, BOLDO_BEACH, sampleSale } from './sampleSales';

export type Shift = {
  seed: number;
  sales: number;
  /** How often a window of the app is killed. */
  crashes: number;
  /** The share of answers that get lost after the server has done the work. */
  lostAnswers: number;
  /** A repeat is refused for what its first try has done. */
  judgesRepeats?: boolean;
  /** What the service does where services differ. */
  habits?: Habits;
};

export type Outcome = {
  /** What is wrong, on the server or on the list of unsent sales, once nothing waits any more. */
  problems: string[];
  crashes: number;
};

type Windows = readonly [AppWindow, AppWindow];

/** In memory where the system offers it: only the app dies, not the machine. */
export const disk = existsSync('/dev/shm') ? '/dev/shm' : tmpdir();

/** Longer than any run: tokens are not what is tried here. */
export const TOKEN_SECONDS = 10_000_000;
const SALE_EVERY_MS = 10;
const LOOK_EVERY_MS = 100;
/** For the app that is most of an hour. */
const PATIENCE_MS = 120_000;

/**
 * A shift of two people on one device with two windows, in which everything goes wrong that does at a
 * till: windows are killed over a sale or a request, answers get lost, the line and the server go away,
 * branches, users and tills change in the middle of a pass, orders are cancelled before they are paid,
 * and records tear. Nobody ever presses a retry.
 */
export async function crashShift(shift: Shift): Promise<Outcome> {
  const demo = await startDemo({ accessTokenSeconds: TOKEN_SECONDS, habits: shift.habits });
  if (shift.judgesRepeats) demo.settings.judgesRepeatedOrders = true;
  // Each sale is counted by an order of its own, also at a table.
  demo.settings.joinsOpenOrders = false;
  const folder = await mkdtemp(join(disk, 'kova-crash-'));
  const device = { folder, apiUrl: demo.apiUrl, clockSince: Date.now() };
  const windows: Windows = [createAppWindow(device), createAppWindow(device)];
  const stopClock = keepPace(demo, device.clockSince);
  try {
    return await work(shift, demo, folder, windows);
  } finally {
    stopClock();
    await Promise.all(windows.map((window) => window.close()));
    await demo.close();
    await rm(folder, { recursive: true, force: true });
  }
}

async function work(shift: Shift, demo: Demo, folder: string, windows: Windows): Promise<Outcome> {
  const random = createRandom(shift.seed);
  const sales = Array.from({ length: shift.sales }, (_, index) =>
    sampleSale(`sale ${index} of ${shift.seed}`, random.pick([BOLDO, BOLDO, BOLDO_BEACH]), random),
  );
  const cancelled = sales.filter(({ kind }) => kind !== 'tab' && random.chance(0.05));
  const torn = sales.filter((sale) => !cancelled.includes(sale) && random.chance(0.02));
  const killer = createKiller(shift, random, windows);
  openBeachTill(demo);
  sellBeyondStock(demo);
  putOffNextDay(demo);
  const owner = await signIn(demo, BOLDO.email);
  const cashier = await signIn(demo, 'caja@boldo.test');
  demo.switches.add({
    path: '**',
    times: Number.POSITIVE_INFINITY,
    lose: 'answer',
    when({ path }) {
      killer.count();
      cancelBeforePayment(demo, path, cancelled);
      return random.chance(shift.lostAnswers);
    },
  });

  const enter = async (window: AppWindow, session: BusinessSession) => {
    await window.signIn(session);
    await window.chooseBranch(BOLDO.locationId);
  };
  const setLine = (isUp: boolean) => Promise.all(windows.map((window) => window.setLine(isUp)));
  await enter(windows[0], owner);
  await enter(windows[1], cashier);

  for (const sale of sales) {
    await wait(random.below(2 * SALE_EVERY_MS));
    const window = random.pick(windows);
    if (random.chance(0.15)) await setLine(random.chance(0.5));
    if (random.chance(0.05)) await enter(window, random.pick([owner, cashier]));
    if (random.chance(0.1)) {
      await window.chooseBranch(random.pick([BOLDO, BOLDO_BEACH]).locationId);
    }
    if (random.chance(0.05)) breakServer(demo, random);
    if (random.chance(0.02)) changeTill(demo);
    if (torn.includes(sale)) await setLine(false);
    // The cart is still there after a crash, so the cashier charges the same sale again.
    for (let isStored = false; !isStored; ) {
      const answer = window.sell(sale);
      killer.count();
      isStored = await answer;
    }
    if (torn.includes(sale)) {
      await Promise.all(windows.map(({ crash }) => crash()));
      tearRecord(folder, sale);
    }
  }

  await setLine(true);
  await enter(windows[0], owner);
  await enter(windows[1], cashier);
  const shown = await waitForTheEnd(windows[0]);
  const arrived = sales.filter((sale) => !cancelled.includes(sale) && !torn.includes(sale));
  return {
    problems: [
      ...findProblems(demo.state, arrived),
      ...findStrayCalls(demo),
      ...findUntold(shown, cancelled),
    ],
    crashes: shift.crashes - killer.left(),
  };
}

/** Until nothing waits to be sent any more, or nothing moves. A busy machine only takes longer. */
export async function waitForTheEnd(window: AppWindow): Promise<readonly OfflineSale[]> {
  let fewest = Number.POSITIVE_INFINITY;
  let movedAt = Date.now();
  for (;;) {
    const shown = await window.unsentSales();
    const left = shown ? stepsLeft(shown) : fewest;
    if (left < fewest) movedAt = Date.now();
    fewest = Math.min(fewest, left);
    if (shown && (left === 0 || Date.now() > movedAt + PATIENCE_MS)) return shown;
    await wait(LOOK_EVERY_MS);
  }
}

const stepsLeft = (shown: readonly OfflineSale[]) =>
  shown
    .filter(({ status }) => status === 'pending')
    .reduce((sum, { parts }) => sum + 1 + parts.payments + parts.adjustments, 0);

export async function signIn({ apiUrl }: Demo, email: string): Promise<BusinessSession> {
  const answer = await fetch(`${apiUrl}/auth/login`, {
    method: 'POST',
    body: JSON.stringify({ email, password: SAMPLE_PASSWORD }),
  });
  return (await answer.json()) as BusinessSession;
}
