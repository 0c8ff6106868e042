import { mkdtemp, rm } from 'node:fs/promises';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { balanceOf } from '#demo/flows/pricing';
import { tableId } from '#demo/seed/floor';
import { type Demo, startDemo } from '#demo/startDemo';
import type { State } from '#demo/state';
import type { OfflineSale } from '@/domain/sales/offline-queue/decisions/offlineSales';
import { type AppWindow, createAppWindow } from './appWindow';
import type { CartOfSale, Charge, Dishes } from './cashRegister';
import { disk, type Outcome, type Shift, signIn, TOKEN_SECONDS, waitForTheEnd } from './crashShift';
import { keepPace } from './keepPace';
import { createRandom, type Random } from './random';
import { breakServer, createKiller } from './sabotage';
import { BOLDO } from './sampleSales';

/** What customers remember once they should have paid. */
const FORGOTTEN = 'Mote con huesillos';
const METHODS = ['Débito', 'Crédito'] as const;
const PATIENCE = 500;
/** Between two attempts. */
const PAUSE_MS = 10;
/** By which the cashier asks whether the customer has paid, and waits until the service can tell. */
const IN_DOUBT = /cobro sin respuesta/;
const SERVICE_BACK_MS = 1000;

/**
 * A shift at the till itself: a cart is charged until the app says that it is sold, or shows an empty
 * cart after a crash. Impatient presses, other tenders, dishes added after a charge that failed, a line
 * and a server that come and go, and answers that get lost.
 */
export async function checkoutShift(shift: Shift): Promise<Outcome> {
  const demo = await startDemo({ accessTokenSeconds: TOKEN_SECONDS, habits: shift.habits });
  if (shift.judgesRepeats) demo.settings.judgesRepeatedOrders = true;
  // Each sale is counted by an order of its own, also at a table.
  demo.settings.joinsOpenOrders = false;
  const folder = await mkdtemp(join(disk, 'kova-checkout-'));
  const clockSince = Date.now();
  const till = createAppWindow({ folder, apiUrl: demo.apiUrl, clockSince });
  const stopClock = keepPace(demo, clockSince);
  try {
    return await work(shift, demo, till);
  } finally {
    stopClock();
    await till.close();
    await demo.close();
    await rm(folder, { recursive: true, force: true });
  }
}

async function work(shift: Shift, demo: Demo, till: AppWindow): Promise<Outcome> {
  const random = createRandom(shift.seed);
  const killer = createKiller(shift, random, [till]);
  const ordersBefore = new Set(demo.state.orders.keys());
  const owner = await signIn(demo, BOLDO.email);
  demo.switches.add({
    path: '**',
    times: Number.POSITIVE_INFINITY,
    lose: 'answer',
    when() {
      killer.count();
      return random.chance(shift.lostAnswers);
    },
  });
  await till.signIn(owner);
  await till.chooseBranch(BOLDO.locationId);
  await till.openTill();

  const sales: CartOfSale[] = [];
  for (let index = 0; index < shift.sales; index++) {
    if (random.chance(0.3)) await till.setLine(random.chance(0.6));
    if (random.chance(0.05)) breakServer(demo, random);
    sales.push(await sell(till, sampleCart(`sale ${index}`, random), random));
  }

  await till.setLine(true);
  // Whoever charges again without a network, and with another tender, is told that both have paid.
  const isTold = ({ error }: OfflineSale) => /ya tiene otro cobro/.test(error ?? '');
  const unsent = (await waitForTheEnd(till)).filter((sale) => !isTold(sale));
  return {
    problems: [
      ...sales.flatMap((sale) => problemsOf(sale, demo.state, ordersBefore)),
      ...unsent.map(({ key, status, error }) => `${key} is ${status}: ${error}`),
    ],
    crashes: shift.crashes - killer.left(),
  };
}

function sampleCart(name: string, random: Random): CartOfSale {
  const dishes: Dishes = {};
  for (let line = random.below(3); line >= 0; line--) {
    const [dish] = random.pick(BOLDO.menu);
    if (dish !== FORGOTTEN) dishes[dish] = 1 + random.below(3);
  }
  if (Object.keys(dishes).length === 0) dishes[BOLDO.menu[0][0]] = 1;
  return { name, tableId: random.chance(0.3) ? tableId('1') : null, dishes };
}

/** Answers what the customer got in the end. */
async function sell(till: AppWindow, cart: CartOfSale, random: Random): Promise<CartOfSale> {
  while (!(await till.fillCart(cart)));
  // Whether a payment arrived before the cart changed can't be known once the line is down.
  const isForgetful = random.chance(0.5);
  let sold = cart;
  let problem = '';
  for (let attempt = 1; attempt <= PATIENCE; attempt++) {
    const charge: Charge = { presses: 1 + random.below(3), method: random.pick(METHODS) };
    const answer = await till.charge(charge);
    if (answer === true) return sold;
    problem = answer ?? problem;
    await wait(isForgetful && IN_DOUBT.test(answer ?? '') ? SERVICE_BACK_MS : PAUSE_MS);
    const left = await lookAtCart(till);
    if (Object.keys(left).length === 0) return sold;
    if (!isForgetful) {
      if (random.chance(0.1)) await till.setLine(random.chance(0.5));
    } else if (sold === cart && random.chance(0.3)) {
      await addForgotten(till);
      sold = { ...cart, dishes: { ...cart.dishes, [FORGOTTEN]: 1 } };
    }
  }
  throw new Error(`${cart.name} can't be sold: ${problem}`);
}

async function lookAtCart(till: AppWindow): Promise<Dishes> {
  for (;;) {
    const dishes = await till.cartDishes();
    if (dishes) return dishes;
  }
}

async function addForgotten(till: AppWindow) {
  while (!(FORGOTTEN in (await lookAtCart(till)))) await till.addToCart({ [FORGOTTEN]: 1 });
}

/** A dish that was charged in a second order counts like the others, but none may be sold twice. */
function problemsOf({ name, dishes }: CartOfSale, { orders }: State, before: ReadonlySet<string>) {
  const received = [...orders.values()].filter(
    ({ id, orderName, status }) => !before.has(id) && orderName === name && status !== 'CANCELLED',
  );
  const sold: Dishes = {};
  for (const { productNameSnapshot: dish, quantity } of received.flatMap(({ items }) => items)) {
    sold[dish] = (sold[dish] ?? 0) + quantity;
  }
  const isAll = describe(sold) === describe(dishes);
  const owed = received.filter((order) => !balanceOf(order).isZero());
  return [
    ...(isAll ? [] : [`${name}: [${describe(sold)}] instead of [${describe(dishes)}]`]),
    ...owed.map((order) => `${name}: a balance of ${balanceOf(order)} (${order.status})`),
  ];
}

const describe = (dishes: Dishes) =>
  Object.entries(dishes)
    .map(([dish, quantity]) => `${quantity} ${dish}`)
    .sort()
    .join(', ');
