import { readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { openOrdersAt } from '#demo/flows/orderBook';
import { tableId } from '#demo/seed/floor';
import type { Demo } from '#demo/startDemo';
import type { AppWindow } from '../appWindow';
import type { Dishes } from '../cashRegister';
import { orderDishes, payElsewhere } from './colleagues';
import type { Ask } from './desks/Desk';
import type { NextStep } from './faults';
import type { Way } from './ways';

/** What happens while an order waits on the device that is paid later. */
export const MEANWHILE = [
  'the table is charged',
  'other guests sit there',
  'the next day',
] as const satisfies readonly NextStep[];

type Step = (typeof MEANWHILE)[number];

export const isMeanwhile = (step: NextStep | undefined): step is Step =>
  MEANWHILE.some((one) => one === step);

export type Meanwhile = {
  paid: Ask[];
  /** To others. */
  sold: Dishes;
  /** The service had it before the night: nobody waits any more for a paper that the kitchen didn't get by then. */
  isPast: boolean;
  /** What went out although nobody had decided about it. */
  findStrays: () => string[];
};

const OTHERS: Dishes = { 'Mote con huesillos': 1 };
const HOUR_MS = 3_600_000;

type Waiting = { step: Step; folder: string; way: Way };

export async function letTimePass(
  demo: Demo,
  window: AppWindow,
  { step, folder, way }: Waiting,
): Promise<Meanwhile> {
  const seat = way.table ? tableId(way.table) : null;
  const paid: Ask[] = [];
  let sold: Dishes = {};
  const isOwn = (dish: { productNameSnapshot: string }) =>
    way.dishes !== undefined && dish.productNameSnapshot in way.dishes;
  const isSent = [...demo.state.orders.values()].some(({ items }) => items.some(isOwn));
  if (step === 'the next day') {
    // The device lies in a drawer overnight.
    await window.crash();
    setBack(folder, 24 * HOUR_MS);
    setOrdersBack(demo, 24 * HOUR_MS);
  } else {
    for (const order of seat ? openOrdersAt(demo.state, seat) : []) {
      const ask = payElsewhere(demo, order);
      if (ask) paid.push(ask);
    }
  }
  if (step === 'other guests sit there') {
    const order = orderDishes(demo, OTHERS, seat);
    // The app's clock is ahead by then.
    order.createdAt = new Date(Date.now() + HOUR_MS).toISOString();
    sold = OTHERS;
  }
  const known = new Set(demo.state.orders.keys());
  const isExpected = seat === null && step !== 'the next day';
  return {
    paid,
    sold,
    isPast: isSent && step === 'the next day',
    findStrays: () =>
      [...demo.state.orders.keys()]
        .filter((id) => !known.has(id) && !isExpected)
        .map((id) => `order ${id} went out though its guests may be gone`),
  };
}

const earlierBy = (milliseconds: number, time: string) =>
  new Date(Date.parse(time) - milliseconds).toISOString();

/** What the service has got until then, and has to print of it, is as old as what waits on the device. */
function setOrdersBack({ state }: Demo, milliseconds: number) {
  const lines = [...state.orders.values()].flatMap(({ items }) => items);
  for (const one of [...state.orders.values(), ...lines, ...state.printJobs.values()]) {
    one.createdAt = earlierBy(milliseconds, one.createdAt);
  }
}

/** Makes what waits on the device so much older. */
function setBack(folder: string, milliseconds: number) {
  for (const name of readdirSync(folder)) {
    if (!decodeURIComponent(name).startsWith('@kova/sync-queue/sale/')) continue;
    const file = join(folder, name);
    const earlier = (_: string, field: string, time: string) =>
      `"${field}":"${earlierBy(milliseconds, time)}"`;
    const text = readFileSync(file, 'utf8').replaceAll(/"(createdAt)":"([^"]+)"/g, earlier);
    writeFileSync(file, text);
  }
}
