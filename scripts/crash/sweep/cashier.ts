/*
 * Plays the person at the till, who wants certain dishes paid in a certain way and reacts to what
 * the app says. `createCashier` keeps two pieces of state, the wish and the current till, which
 * its functions read and replace; callers see each change because the same `wish` object is handed
 * out. `look` turns a message of the app into a changed wish, while `take` carries out a chosen
 * next step and falls back to `look` without a message. `handOver` puts another person at the same
 * window and then restores the first.
 */
import { setTimeout as wait } from 'node:timers/promises';
import { SAMPLE_TILL } from '#demo/seed/tills';
import type { Demo } from '#demo/startDemo';
import type { AppWindow } from '../appWindow';
import type { Dishes } from '../cashRegister';
import { signIn } from '../crashShift';
import { BOLDO } from '../sampleSales';
import { SPEED } from '../speed';
import { addUp } from './books';
import { giveBackParts, openSecondTill, openTillId, payRest } from './colleagues';
import { type Choice, HAS_TO_BE_COUNTED, type Task } from './desks/Desk';
import type { NextStep } from './faults';
import type { startLedger } from './ledger';
import type { NextPerson } from './nextPeople';
import type { Way } from './ways';
import type { Seen } from './workAtDesk';

const ANOTHER_DISH = 'Mote con huesillos';
const IS_LEFT_IN_ORDER = /cobrá lo que le falta en Pedidos/;
const HAS_TO_GO_BACK = /Devolvelos ahí antes de cobrar de nuevo/;
const ASKS_TO_WAIT = /esperá un minuto|volvé a cobrar en 20 segundos/;
/**
 * A minute of the app's fast clock: 60,000 / 25 = 2,400 ms of real time.
 */
const MINUTE_MS = 60_000 / SPEED;
/** The coupon and the points went with what was paid. */
const REST_IN_CART = /El cobro anterior sí entró/;
/** What was begun is finished as it is, also in place of what people want. */
const TAKES_NO_OTHER =
  /cobro de \$([\d.]+) en (.+?) que quedó a medias\. El sistema no acepta otro/;
const NEW_TOTAL = /El total quedó en \$([\d.]+)/;

const SALE_IN_CASH: Task = { desk: 'charge', choice: { method: 'Efectivo', tip: 0 } };
/**
 * Limits both the attempts to open a desk and the presses for each sale in `handOver`.
 */
const PATIENCE = 3;

type Wish = { choice: Choice; sold: Dishes };

/** What the cashier wants, and does when it did not work. */
export function createCashier(
  demo: Demo,
  window: AppWindow,
  way: Way,
  place: Partial<Task>,
  { payElsewhere: onPaidElsewhere, note: onPress }: ReturnType<typeof startLedger>,
) {
  const wish: Wish = {
    choice: { method: 'Débito', tip: 0, ...way.choice },
    sold: way.sells ?? way.dishes ?? {},
  };
  let till = SAMPLE_TILL;
  const setLine = (isUp: boolean) => {
    demo.switches.setOffline(!isUp);
    return window.setLine(isUp);
  };

  /** Where the app dies over it, or can't read what it needs, they try again. */
  async function goToDesk() {
    await setLine(true);
    const open = () => window.goTo({ ...place, desk: way.desk, choice: wish.choice });
    let seen = await open();
    // The first `open` counts as an attempt, so at most two more follow. After that the last
    // result is returned as it is, even null or with a failure.
    for (let attempt = 1; attempt < PATIENCE && (!seen || seen.failure); attempt++) {
      await wait(MINUTE_MS);
      seen = await open();
    }
    return seen;
  }

  // `till` has to follow the window, since `look` checks it and `handOver` returns to it.
  function workAt(sessionId: string) {
    till = sessionId;
    return window.openTill(till);
  }

  /** The line comes back, and a colleague may have opened the next till. */
  async function look(said = ''): Promise<Seen | null> {
    // The full minute also covers the message that asks for 20 seconds.
    if (ASKS_TO_WAIT.test(said)) await wait(MINUTE_MS);
    if (HAS_TO_GO_BACK.test(said)) giveBackParts(demo);
    // Returns early, because `goToDesk` brings the line back itself and opens the sheet with the
    // current choice.
    if (HAS_TO_BE_COUNTED.test(said)) return goToDesk();
    const rest = IS_LEFT_IN_ORDER.test(said) && payRest(demo);
    if (rest) onPaidElsewhere(rest);
    if (REST_IN_CART.test(said)) {
      wish.choice = { ...wish.choice, couponCode: undefined, points: undefined };
    }
    const [, begun, method] = said.match(TAKES_NO_OTHER) ?? [];
    if (begun && method && wish.choice.parts) {
      // Dots separate thousands: "12.500" becomes 12500. The parts are then that sum by the method
      // already begun, and the rest in cash.
      const amount = Number(begun.replaceAll('.', ''));
      wish.choice = { ...wish.choice, parts: [[method, amount], ['Efectivo']] };
    }
    const total = said.match(NEW_TOTAL)?.[1]?.replaceAll('.', '');
    if (total) wish.choice = { ...wish.choice, cash: Number(total) };
    await setLine(true);
    // Stays at the till while it is open, otherwise moves to one that is. This and the line come
    // before `choose`, which needs the updated wish.
    await workAt(demo.state.tills.get(till)?.status === 'OPEN' ? till : openTillId(demo));
    return window.choose(wish.choice);
  }

  // Bypasses `workAt` on purpose of state: `till` keeps naming the first cashier's till, to which
  // `handOver` goes back.
  async function enter({ email, locationId, sessionId }: NextPerson) {
    await window.signIn(await signIn(demo, email));
    await window.chooseBranch(locationId);
    await window.openTill(sessionId, locationId);
  }

  /**
   * Somebody else gets the tablet: they finish what waits in the cart, sell to a customer of their own, and
   * give it back. Answers what that customer has paid, or throws what keeps them from selling.
   */
  async function handOver(next: NextPerson): Promise<number> {
    await setLine(true);
    await enter(next);
    let paid = 0;
    // Null stands for the sale already in the cart, which must be finished before the new
    // customer's dish is added.
    for (const dishes of [null, { [ANOTHER_DISH]: 1 }]) {
      if (dishes) await window.addToCart(dishes);
      // The sheet shows again what the last sale was charged with.
      const task: Task = dishes ? SALE_IN_CASH : { desk: way.desk, choice: wish.choice };
      let seen = await window.goTo(task);
      for (let press = 1; press <= PATIENCE && seen?.ask; press++) {
        // Under a name of its own, the new customer's payment is not mixed up with that of the
        // first one.
        const ask = dishes ? { ...seen.ask, from: 'next customer' } : seen.ask;
        seen = await window.press();
        onPress(ask, seen);
        if (dishes && seen?.isDone) paid += ask.sum;
        if (!seen?.isDone) seen = await window.choose(task.choice);
      }
      // A sum still asked for after three presses ends the hand-over here, before the first person
      // is signed in again.
      if (seen?.ask) throw new Error(`the next person can't sell: ${seen.said}`);
      if (dishes) wish.sold = addUp(wish.sold, dishes);
    }
    await enter({ ...BOLDO, sessionId: till });
    return paid;
  }

  async function take(step: NextStep | undefined): Promise<Seen | null> {
    const { choice, sold } = wish;
    switch (step) {
      case 'another tender':
        wish.choice = withOtherTender(choice);
        return window.choose(wish.choice);
      case 'more tip':
        wish.choice = { ...choice, tip: choice.tip + 100 };
        return window.choose(wish.choice);
      case 'another dish':
        // Sets the count to one, whereas `handOver` adds to it. The loop below repeats until the
        // cart shows the dish.
        wish.sold = { ...sold, [ANOTHER_DISH]: 1 };
        // The app may die over it.
        do await window.addToCart({ [ANOTHER_DISH]: 1 });
        while (!(await window.cartDishes())?.[ANOTHER_DISH]);
        return window.choose(wish.choice);
      case 'line down':
        // The line stays down until `look`, `goToDesk` or `handOver` raises it.
        await setLine(false);
        return window.wait();
      case 'restart':
        await window.crash();
        return goToDesk();
      case 'another till':
        await workAt(openSecondTill(demo));
        await window.crash();
        return goToDesk();
      default:
        return look();
    }
  }
  return { wish, workAt, goToDesk, setLine, look, take, handOver };
}

function withOtherTender(choice: Choice): Choice {
  const others: Record<string, string> = { Efectivo: 'Débito', Débito: 'Efectivo' };
  const otherThan = (method: string) => others[method] ?? 'Débito';
  // Only the last part changes its method and keeps its amount, if any: Débito 5000 then Efectivo
  // becomes Débito 5000 then Débito. Methods outside the table turn into Débito.
  const last = choice.parts?.at(-1);
  return {
    ...choice,
    method: otherThan(choice.method),
    ...(choice.parts &&
      last && { parts: [...choice.parts.slice(0, -1), [otherThan(last[0]), last[1]]] }),
  };
}
