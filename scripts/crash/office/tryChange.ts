import { mkdtemp, rm } from 'node:fs/promises';
import { join } from 'node:path';
import { found } from '#demo/engine/refusal';
import type { Demo } from '#demo/startDemo';
import { type AppWindow, createAppWindow } from '../appWindow';
import { disk, signIn } from '../crashShift';
import { BOLDO } from '../sampleSales';
import { type Call, CHANGES, type Change, type ChangeName } from './changes';
import { findMissing } from './findMissing';
import { openTills } from './openTills';
import { MANAGER, OWNER, SELLER } from './people';
import { type Kind, soldLunch } from './soldLunch';

export type OfficeCase = { change: ChangeName; kind: Kind };

type Outcome = {
  problems: string[];
  /** Who pressed what, until nothing waited any more. */
  story: string[];
};

/** So often somebody presses what the list offers, before they call the next one. */
const PATIENCE = 4;

/**
 * A lunch is sold without a network, the office changes something, and the people of the shop bring the
 * sale into the books with what the screen offers them.
 */
export async function tryChange(demo: Demo, { change, kind }: OfficeCase): Promise<Outcome> {
  demo.reset();
  openTills(demo);
  const folder = await mkdtemp(join(disk, 'kova-office-'));
  const window = createAppWindow({ folder, apiUrl: demo.apiUrl, clockSince: Date.now() });
  try {
    const { calls = [], toOrder }: Change = CHANGES[change];
    const ordersBefore = new Set(demo.state.orders.keys());
    const sale = soldLunch(kind);
    if (toOrder) {
      const { id } = await callAs(demo, SELLER, 'POST', 'pos-orders', sale.input.createDto);
      toOrder(demo, found(demo.state.orders.get(id), 'the order'));
      sale.input.orderId = id;
    }
    await enter(demo, window, SELLER);
    await window.setLine(false);
    await window.sell(sale);
    for (const call of calls) await callAs(demo, OWNER, ...call);
    openTills(demo);
    await window.setLine(true);

    const story: string[] = [];
    await sendWith(demo, window, [SELLER, MANAGER, OWNER], story);
    const left = (await window.unsentSales()) ?? [];
    return {
      problems: [
        ...left.map(({ error }) => `the sale stays on the device: ${error}`),
        ...findMissing(demo.state, sale, ordersBefore, takerIn(story)),
      ],
      story,
    };
  } finally {
    await window.close();
    await rm(folder, { recursive: true, force: true });
  }
}

/** One after the other takes the tablet, until nothing waits any more. */
async function sendWith(demo: Demo, window: AppWindow, people: readonly string[], story: string[]) {
  for (const person of people) {
    if (!(await enter(demo, window, person))) continue;
    for (let press = 0; press < PATIENCE; press++) {
      const pressed = await window.workOnUnsent();
      const [sale] = (await window.unsentSales()) ?? [];
      story.push([person, pressed, sale?.error].filter(Boolean).join(' | '));
      if (!sale) return;
      if (!pressed) break;
    }
  }
}

const TAKES_OVER = /Pasar a mi caja|Dejar .+ en caja/;

/** Whose drawer and vouchers it is in by now. */
const takerIn = (story: readonly string[]) =>
  story.findLast((line) => TAKES_OVER.test(line))?.split(' | ')[0] ?? SELLER;

/** Answers false where the service lets them in no more. */
async function enter(demo: Demo, window: AppWindow, email: string): Promise<boolean> {
  const session = await signIn(demo, email);
  if (!session.accessToken) return false;
  await window.signIn(session);
  await window.chooseBranch(BOLDO.locationId);
  return true;
}

/** What somebody does on another device. */
async function callAs(demo: Demo, email: string, ...[method, path, body]: Call) {
  const { accessToken } = await signIn(demo, email);
  const answer = await fetch(`${demo.apiUrl}/${path}`, {
    method,
    headers: { Authorization: `Bearer ${accessToken}`, 'X-Branch-Id': BOLDO.locationId },
    body: body && JSON.stringify(body),
  });
  if (!answer.ok) throw new Error(`${method} ${path}: ${await answer.text()}`);
  return answer.status === 204 ? {} : answer.json();
}
