import { readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { isOpen, moveOrder } from '#demo/flows/orderBook';
import { SAMPLE_TILL } from '#demo/seed/tills';
import type { Demo } from '#demo/startDemo';
import type { AppWindow } from './appWindow';
import type { Random } from './random';
import { BOLDO, BOLDO_BEACH, type SampleSale } from './sampleSales';
import { SPEED } from './speed';

const MINUTE_MS = 60_000 / SPEED;

/** Strikes one of the windows at a random sale or call: at once, or a few milliseconds into it. */
export function createKiller(
  { crashes, sales }: { crashes: number; sales: number },
  random: Random,
  windows: readonly [AppWindow, ...AppWindow[]],
) {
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
      const { kill } = random.pick(windows);
      if (next.delayMs === 0) kill();
      else setTimeout(kill, next.delayMs);
      next = plan();
    },
    left: () => left,
  };
}

/** For up to a minute of the app's time the server is away, or wants to be left alone. */
export function breakServer(demo: Demo, random: Random) {
  const status = random.pick([429, 502, 503, 504]);
  const headers = random.chance(0.5) ? { 'Retry-After': '20' } : undefined;
  const end = Date.now() + random.below(MINUTE_MS);
  demo.switches.add({
    path: '**',
    times: Number.POSITIVE_INFINITY,
    answer: { status, headers },
    when: () => Date.now() < end,
  });
}

/** Somebody cancels the order of such a sale just before its payment arrives, or is completed. */
export function cancelBeforePayment(demo: Demo, path: string, sales: readonly SampleSale[]) {
  const [, orderId = '', ...steps] = path.split('/');
  const order = demo.state.orders.get(orderId);
  const index = sales.findIndex(({ input }) => input.offlineId === order?.offlineId);
  const isTime = steps.at(-1) === (index % 2 === 0 ? 'payments' : 'complete');
  if (order && index >= 0 && isTime && isOpen(order)) moveOrder(demo, order, 'CANCELLED');
}

/** Leaves only the beginning of the record that holds the sale. */
export function tearRecord(folder: string, { input }: SampleSale) {
  const queue = readdirSync(folder).filter((file) => decodeURIComponent(file).startsWith('@kova'));
  for (const name of queue) {
    const file = join(folder, name);
    const text = readFileSync(file, 'utf8');
    if (text.includes(input.offlineId)) writeFileSync(file, text.slice(0, -9));
  }
}

/** Somebody closes the till that these sales name, and opens the next one. */
export function changeTill({ state }: Demo) {
  for (const till of [...state.tills.values()]) {
    if (till.status !== 'OPEN' || till.locationId !== BOLDO.locationId) continue;
    const id = `till ${state.tills.size}`;
    state.tills.set(till.id, { ...till, status: 'CLOSED' }).set(id, { ...till, id });
  }
}

/** The app's clock runs so fast that a shift would end on the next business day, whose orders wait for people. */
export function putOffNextDay({ state }: Demo) {
  for (const { settings } of state.branches.values()) {
    settings.businessDayStartHour = (new Date().getHours() + 12) % 24;
  }
}

/** A shift sells more than the pantry holds, and a sale that waits for stock is none that got lost. */
export function sellBeyondStock({ state }: Demo) {
  for (const { settings } of state.branches.values()) settings.inventoryBlockOnInsufficient = false;
}

/** A second branch to sell in, which the situations leave closed. */
export function openBeachTill({ state }: Demo) {
  const till = state.tills.get(SAMPLE_TILL);
  if (!till) throw new Error('The sample till is missing');
  const { sessionId: id, locationId } = BOLDO_BEACH;
  state.tills.set(id, { ...till, id, locationId });
}
