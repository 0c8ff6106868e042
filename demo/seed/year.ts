/*
 * Plays out the past sales of the restaurant, day by day and branch by branch. For each day
 * workADay opens two closed tills, sells orders into them, sometimes gives one back, and counts
 * the cash last. All chance comes from one dice that is handed along in the shop, so an extra or
 * missing roll anywhere changes everything that follows it. Money is kept as strings and turned
 * into numbers only to calculate.
 */
import { addDays } from '@/core/dates/calendarDate';
import { isoDateInTz, zonedWallTimeToUtcIso } from '@/core/dates/dates';
import { newId } from '../engine/ids';
import type { Service } from '../engine/service';
import { totalsOf } from '../flows/pricing';
import { recipeOf } from '../flows/stockBook';
import type { Variant } from '../records/catalog';
import { PLAIN_PAYMENT } from '../records/plainPayment';
import type { Adjustment, Order, OrderItem, Payment, Till } from '../records/sales';
import { type Branch, put, rowsOf, type State } from '../state';
import { BRANCHES, RESTAURANT } from './businesses';
import { paymentMethodId } from './catalog';
import { memberId } from './people';

const DAYS = 365;
/** Sales at Centro, from Sunday on. Mondays are free. Concón sells half of it. */
const SALES_ON = [24, 0, 22, 26, 30, 44, 48] as const;
/**
 * Repeats are weights: 13 stands here twice and 12 once, so lunch at one is twice as likely. The
 * other lists work the same way.
 */
const HOURS = ['12', '13', '13', '14', '14', '15', '19', '20', '20', '21', '21', '22'] as const;
const TENDERS = ['Débito', 'Débito', 'Crédito', 'Efectivo', 'Efectivo', 'Transferencia'] as const;
/**
 * Six of eight orders are taken at the till, one by QR and one online.
 */
const CHANNELS = ['POS', 'POS', 'POS', 'POS', 'POS', 'POS', 'QR', 'ONLINE'] as const;
/** In per cent. */
const DISCOUNTS = [0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 10, 20] as const;
const REASONS = ['Cliente frecuente', 'Demora de la cocina', null] as const;
const COMPLAINTS = ['Llegó frío', 'Se cobró dos veces', 'Plato equivocado'] as const;
/**
 * What the count is off by: five days in eight it is right, and a negative number means that cash
 * is short.
 */
const DIFFERENCES = [0, 0, 0, 0, 0, -500, 200, -3000] as const;

type Dice = <Item>(items: readonly Item[]) => Item;

/** Falls the same way in every run. */
function createDice(): Dice {
  // The whole state of the dice. Each createDice starts again from here, so two of them give the
  // same series.
  let last = 20;
  return (items) => {
    // The product stays below 2^53, so it is exact. From 20 comes 965420, which in a list of eight
    // picks index 4. The modulus is prime and the start is no multiple of it, so the state never
    // gets stuck at 0.
    last = (last * 48271) % 2147483647;
    // An empty list would give an undefined item in spite of the cast, so callers must pass at
    // least one.
    return items[last % items.length] as (typeof items)[number];
  };
}

function soldItem(
  state: State,
  posOrderId: string,
  variant: Variant,
  createdAt: string,
): OrderItem {
  // The quantity is always 1, which is why the line total can simply repeat the price. The name is
  // a snapshot: renaming the product later leaves old orders as they were.
  return {
    id: newId(),
    posOrderId,
    offlineId: null,
    productId: variant.productId,
    variantId: variant.id,
    productNameSnapshot: state.products.get(variant.productId)?.name ?? '',
    variantNameSnapshot: null,
    quantity: 1,
    unitPrice: variant.price,
    measureQuantity: null,
    measureUnit: null,
    lineTotal: variant.price,
    depositTotal: '0.00',
    notes: null,
    ticketPriority: 0,
    printStation: null,
    options: [],
    components: [],
    // The stock is that of today.
    isTaken: true,
    createdAt,
  };
}

/**
 * Hangs on the order as a whole, as it names no item. The percentage is stored as a string, 10 as
 * '10'.
 */
function discount(percent: number, reason: string | null, createdAt: string): Adjustment {
  return {
    id: newId(),
    offlineId: null,
    orderItemId: null,
    type: 'DISCOUNT',
    mode: 'PERCENT',
    value: String(percent),
    reason,
    createdAt,
  };
}

/**
 * Only variants sold by the unit get in, because soldItem fills in no measure. The list is taken
 * once, so variants added afterwards are not sold by this shop.
 */
type Shop = { state: State; variants: Variant[]; pick: Dice };

/** What it sells, and the chance that decides what guests take of it. */
export const openShop = (state: State, pick = createDice()): Shop => ({
  state,
  variants: rowsOf(state.variants, RESTAURANT).filter(({ sellBy }) => sellBy === 'UNIT'),
  pick,
});

/** Into `drawer`, which may be a colleague's. */
function sellOnce(shop: Shop, till: Till, createdAt: string, drawer: Till = till): Order {
  const { state, variants, pick } = shop;
  const id = newId();
  // The number follows from how many orders there are, so each must be stored before the next is
  // made, and none may be removed in between. The fields roll the dice in the order in which they
  // are written: channel, number of items, then each variant.
  const order: Order = {
    id,
    tenantId: till.tenantId,
    offlineId: null,
    orderNumber: state.orders.size + 1,
    orderName: null,
    status: 'COMPLETED',
    channel: pick(CHANNELS),
    diningMode: 'DINE_IN',
    locationId: till.locationId,
    sessionId: till.id,
    responsibleSessionId: null,
    waiterId: memberId('garzon@boldo.test'),
    tableId: null,
    customerId: null,
    notes: null,
    deliveryAddress: null,
    deliveryFee: '0.00',
    qrToken: null,
    taxModeSnapshot: 'INCLUSIVE',
    taxRate: 19,
    items: Array.from({ length: pick([1, 2, 2, 3, 4]) }, () =>
      soldItem(state, id, pick(variants), createdAt),
    ),
    adjustments: [],
    payments: [],
    createdAt,
    updatedAt: createdAt,
  };
  // Two orders in sixteen get a discount. The reason is rolled only for those.
  const percent = pick(DISCOUNTS);
  if (percent) order.adjustments.push(discount(percent, pick(REASONS), createdAt));
  // Has to come after the discount is in the order, since the payment covers the reduced total.
  const { total } = totalsOf(order);
  // The payment belongs to the session of the drawer, while the order itself stays with the till
  // that sold it. One guest in three tips a tenth, rounded to whole pesos: 12990 gives 1299.
  order.payments.push({
    ...PLAIN_PAYMENT,
    id: newId(),
    posOrderId: id,
    sessionId: drawer.id,
    offlineId: null,
    paymentMethodId: paymentMethodId(pick(TENDERS)),
    amount: total,
    tip: (pick([0, 0, 0.1]) * Number(total)).toFixed(0),
    status: 'COMPLETED',
    createdAt,
  });
  return put(state.orders, order);
}

const isCash = ({ paymentMethodId: id }: Payment) => id === paymentMethodId('Efectivo');

/**
 * Refunds each payment in full, but not its tip, in the session that took it and at the time of
 * the payment. Only cash also leaves a movement in the till; the other tenders get just the refund
 * record.
 */
function giveBack(state: State, order: Order, reason: string): void {
  for (const payment of order.payments) {
    if (isCash(payment)) {
      put(state.cashMovements, {
        id: newId(),
        tenantId: order.tenantId,
        sessionId: payment.sessionId,
        type: 'CASH_OUT',
        amount: payment.amount,
        reason: `Reembolso de la orden #${order.orderNumber}`,
        paymentMethodName: 'Efectivo',
        createdAt: payment.createdAt,
      });
    }
    // Must be set before the till is counted, as countCash subtracts the refunded amount.
    Object.assign(payment, { refundedAmount: payment.amount, status: 'REFUNDED' });
    put(state.refunds, {
      id: newId(),
      tenantId: order.tenantId,
      posOrderId: order.id,
      paymentId: payment.id,
      sessionId: payment.sessionId,
      paymentMethodId: payment.paymentMethodId,
      amount: payment.amount,
      reason,
      evidenceUrls: [],
      items: [],
      offlineId: null,
      approvedBy: memberId('encargada@boldo.test'),
      createdAt: payment.createdAt,
    });
  }
  order.status = 'REFUNDED';
}

/** Nobody has counted it yet. */
function closedTill(state: State, { id, timeZone }: Branch, day: string, cashier: string): Till {
  const userId = memberId(cashier);
  // Opening and closing are wall clock times of the branch, turned into UTC, so they stay right
  // when its offset changes during the year.
  return put<Till>(state.tills, {
    id: newId(),
    tenantId: RESTAURANT,
    locationId: id,
    userId,
    openedBy: userId,
    status: 'CLOSED',
    openedAt: zonedWallTimeToUtcIso(day, '11:30', timeZone),
    closedAt: zonedWallTimeToUtcIso(day, '23:30', timeZone),
    openingFloat: '50000.00',
    countedCash: null,
    difference: null,
    closingNotes: null,
  });
}

/** `orders` are those of its day. */
function countCash(till: Till, orders: readonly Order[], difference: number): void {
  // The orders may hold payments of both tills, so the session is compared as well. With a float
  // of 50000, a cash sale of 10000 and a tip of 1000, the sum is 61000. Had that sale been
  // refunded, it would be 51000.
  const inDrawer = orders
    .flatMap(({ payments }) => payments)
    .filter((payment) => payment.sessionId === till.id && isCash(payment))
    // What went back is out again, without its tip.
    .map(({ amount, tip, refundedAmount }) => Number(amount) - Number(refundedAmount) + Number(tip))
    .reduce((sum, amount) => sum + amount, Number(till.openingFloat));
  // The count is the expected sum plus the difference: 61000 with -500 is stored as '60500.00'.
  till.countedCash = (inDrawer + difference).toFixed(2);
  till.difference = difference.toFixed(2);
}

/** Two tills are opened, sell so often between them, and are counted. */
export function workADay(
  shop: Shop,
  branch: Branch,
  day: string,
  count: number,
  { cashier = 'caja@boldo.test', manager = 'encargada@boldo.test' } = {},
): void {
  const { state, pick } = shop;
  // The manager helps out when there is a queue.
  const second = closedTill(state, branch, day, manager);
  const till = closedTill(state, branch, day, cashier);
  const difference = pick(DIFFERENCES);
  // One place in thirteen goes to the manager's till, so it takes a small share of the payments.
  const drawers = [...Array<Till>(12).fill(till), second];
  const times = Array.from({ length: count }, () => `${pick(HOURS)}:${pick(['05', '20', '40'])}`);
  // Times such as '13:05' sort correctly as text. Sorting them before selling makes the order
  // numbers rise through the day.
  const orders = times.sort().map((time) => {
    const soldAt = zonedWallTimeToUtcIso(day, time, branch.timeZone);
    return sellOnce(shop, till, soldAt, pick(drawers));
  });
  // On about one day in three an order is sold at closing time and given back. It joins the list
  // because its tip, if paid in cash, remains in the drawer.
  if (pick([true, false, false])) {
    const wrong = sellOnce(shop, till, till.closedAt ?? '');
    giveBack(state, wrong, pick(COMPLAINTS));
    orders.push(wrong);
  }
  // Counting comes last, when all payments and refunds are in. The manager's till is always exact;
  // only the cashier's can be off.
  countCash(second, orders, 0);
  countCash(till, orders, difference);
}

/** Most of what has no recipe was bought at a price that the owner wrote down. */
function noteCosts(state: State, pick: Dice): void {
  for (const variant of rowsOf(state.variants, RESTAURANT)) {
    // The dice is rolled only for variants without a recipe, and three in four of them go on to
    // get a cost.
    if (recipeOf(state, variant.id).length || pick([false, false, false, true])) continue;
    // Between 25 and 55 per cent of the price, in whole pesos: 4000 at 0.25 costs 1000.
    variant.cost = (Number(variant.price) * pick([0.25, 0.3, 0.35, 0.55])).toFixed(0);
  }
}

/** What both branches sold in the 365 days before today. */
export function sellForAYear({ state, clock }: Service): void {
  // One dice serves the costs first and then the sales of both branches.
  const pick = createDice();
  noteCosts(state, pick);
  const shop = openShop(state, pick);
  for (const [branchId, part] of [
    [BRANCHES.center, 1],
    [BRANCHES.beach, 0.5],
  ] as const) {
    const branch = state.branches.get(branchId);
    if (!branch) continue;
    const today = isoDateInTz(clock.now(), branch.timeZone);
    // Counts down from 365 to 1, so the oldest day comes first and the last one is yesterday.
    for (let back = DAYS; back > 0; back -= 1) {
      const day = addDays(today, -back);
      // A plain date is read as midnight UTC, so the weekday must be asked for in UTC too. The
      // local one would be a day early west of Greenwich.
      const count = SALES_ON[new Date(day).getUTCDay()] ?? 0;
      // The numbers in SALES_ON are even, so half of them is still a whole number of orders: a
      // Saturday has 48 in one branch and 24 in the other.
      if (count) workADay(shop, branch, day, count * part);
    }
  }
}
