import { setTimeout as wait } from 'node:timers/promises';
import type { Received } from '#demo/engine/switches';
import type { Order } from '#demo/records/sales';
import type { Demo } from '#demo/startDemo';
import type { AppWindow } from '../appWindow';
import { changeTill } from '../sabotage';
import { SPEED } from '../speed';
import { changePrices, payElsewhere } from './colleagues';
import type { Ask } from './desks/Desk';
import type { Trouble } from './faults';

const ID = /[0-9a-f]{8}-[0-9a-f-]{27}/g;
const PRICE_CHANGE = 1000;
/** By which a straggler overtakes the request after it. */
const HEAD_START_MS = 5;
/** For what arrives although nobody waits for it. */
const STRAGGLER_MS = 20;
/** By then the app has looked for what came late. */
export const LATE_LOOK_MS = 70_000 / SPEED;

type Meeting = Trouble & {
  /** Chooses the request that goes wrong, by its name: "POST pos-orders/:id/payments 2". */
  meets: (call: string) => boolean;
  onPaidElsewhere: (ask: Ask) => void;
};

/** Lets one request of the app go wrong. Answers what the service was asked for. */
export function arrangeTrouble(demo: Demo, window: AppWindow, meeting: Meeting) {
  const { meets, fault, lastsMs = 0, isSpared, kills, isLate, event, onPaidElsewhere } = meeting;
  const calls: string[] = [];
  const ordersBefore = new Set(demo.state.orders.keys());
  let straggler: 'none' | 'on its way' | 'overtaking' = 'none';
  let end = 0;
  let landing = 0;
  let arrive = () => {};
  const arrival = new Promise<void>((resolve) => {
    arrive = resolve;
  });

  function isUnlucky({ method, path, body }: Received): boolean {
    // People sign in here without the app.
    if (path === 'auth/login') return false;
    const name = `${method} ${path.replaceAll(ID, ':id')}`;
    const call = `${name} ${1 + calls.filter((one) => one.startsWith(`${name} `)).length}`;
    calls.push(call);
    if (!meets(call)) return Date.now() < end;
    end = Date.now() + lastsMs / SPEED;
    landing = Date.now() + (fault?.delayMs ?? 0);
    if (kills) window.kill();
    if (isLate) straggler = 'on its way';
    if (event) happen(event, JSON.stringify([path, body]));
    return !isSpared && (fault !== undefined || isLate === true);
  }
  function isOvertaken({ method }: Received): boolean {
    if (straggler !== 'on its way' || method === 'GET') return false;
    straggler = 'overtaking';
    arrive();
    return true;
  }
  function happen(what: NonNullable<Trouble['event']>, asked: string) {
    const orders = [...demo.state.orders.values()];
    /** A table is charged by its own id. */
    const isMeant = ({ id, tableId }: Order) =>
      asked.includes(id) || (tableId && asked.includes(tableId)) || !ordersBefore.has(id);
    if (what === 'payment') {
      const ask = payElsewhere(demo, orders.findLast(isMeant));
      if (ask) onPaidElsewhere(ask);
    } else if (what === 'next till') changeTill(demo);
    else changePrices(demo, what === 'higher prices' ? PRICE_CHANGE : -PRICE_CHANGE);
  }

  const always = { path: '**', times: Number.POSITIVE_INFINITY };
  demo.switches.add({ ...always, delayMs: HEAD_START_MS, when: isOvertaken });
  demo.switches.add({
    ...always,
    ...fault,
    ...(isLate && { arrives: arrival }),
    when: isUnlucky,
  });
  return {
    calls,
    /** Once what lasts is over. */
    over: () => wait(Math.max(0, end - Date.now())),
    /** Once the service has done also what nobody waits for any more. */
    async allDone() {
      arrive();
      if (landing > Date.now()) await wait(landing - Date.now() + LATE_LOOK_MS);
      await wait(STRAGGLER_MS);
    },
  };
}
