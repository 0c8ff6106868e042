/*
 * The sales, refunds and stock movements that the sweeps put through faults, written as data with
 * a little code for the groundwork. An entry names the desk to work at, what the cashier chooses
 * there and what should be left afterwards. Where a way needs something on the service first, its
 * `prepare` sets it up or looks it up in the demo it is given, and returns what the desk has to
 * know, such as the id of an order. The keys of `WAYS` name the cases and, by their order, decide
 * which ones a sample or a seed picks.
 */
import { placeOnlineOrder } from '#demo/flows/guests';
import { addException } from '#demo/flows/teamAccess';
import { variantsOf } from '#demo/flows/variants';
import { countByBranch } from '#demo/seed/branchStock';
import { BRANCHES, RESTAURANT } from '#demo/seed/businesses';
import { productId } from '#demo/seed/catalog';
import { tableId } from '#demo/seed/floor';
import { supplierId } from '#demo/seed/inventory';
import { memberId } from '#demo/seed/people';
import { printerId } from '#demo/seed/printers';
import { payInCash } from '#demo/seed/staff';
import type { Demo } from '#demo/startDemo';
import { findIn } from '#demo/state';
import type { CartDiscount } from '@/domain/sales/cart/types';
import type { CartOfSale, Dishes } from '../cashRegister';
import { BOLDO, CHEESE } from '../sampleSales';
import { joinTables, orderDishes, splitInTwo } from './colleagues';
import { type Choice, type DeskName, LINE_DISCOUNT, type Task } from './desks/Desk';

/** One way to take or give money. */
export type Way = {
  desk: DeskName;
  /**
   * In the lists of `parts` below, the last tender carries no amount: a gift card for 5000, credit
   * for 4000, then cash with no number.
   */
  choice?: Partial<Choice>;
  /** What is in the cart. */
  dishes?: Dishes;
  /**
   * The mode decides how `value` reads: 1000 with FIXED is pesos, 10 with PERCENT is a tenth. The
   * reason may be null.
   */
  discount?: CartDiscount;
  /** By its code. */
  table?: string;
  /** What is sold where there is no cart. */
  sells?: Dishes;
  /** The line is down at the press, and back afterwards. */
  isOffline?: boolean;
  /** What the service has before the cashier comes. */
  prepare?: (demo: Demo) => Partial<Task> & Pick<CartOfSale, 'round'>;
  /** The kitchen has a printer, and no screen. */
  isPrinted?: true;
  /** What changes on the shelves by hand, in whole units. */
  moves?: Record<string, number>;
  /** Pesos, of a line. */
  takesOff?: number;
  /** Pesos, of whole orders. */
  takesOffMost?: number;
  /** What becomes of the orders. */
  end?: 'paid' | 'open' | 'gone';
};

/** Where others sit, too. */
export const SHARED_TABLE = '3';

/**
 * Both a cart and the order that several `prepare` functions place. Amounts such as 7940 in `WAYS`
 * are plain numbers, not worked out from it, so a change of dishes calls for a look at them.
 */
const LUNCH: Dishes = { 'Pastel de choclo': 1, 'Sopaipillas con pebre': 2 };

const openOrder = (demo: Demo) => ({ orderId: orderDishes(demo, LUNCH).id });

function webOrder(demo: Demo) {
  return { orderId: placeOnlineOrder(demo, { items: [{ product: 'Barros Luco' }] }).id };
}

/** The service queues its paper as well. */
function choosePrinter(demo: Demo) {
  // Changes the settings of the branch in place. Without such a branch the assignment lands on a
  // throwaway object and nothing changes.
  const { settings } = demo.state.branches.get(BRANCHES.center) ?? {};
  Object.assign(settings ?? {}, { defaultKitchenPrinterId: printerId('Cocina') });
}

/**
 * The printer is chosen first, so that the order already finds it in the settings when it comes
 * in.
 */
function webOrderForPrinter(demo: Demo) {
  choosePrinter(demo);
  return webOrder(demo);
}

/**
 * Hands on the order itself and not its id, because a round adds to an order that the cart has to
 * know.
 */
function roundForPrinter(demo: Demo) {
  choosePrinter(demo);
  return { round: orderDishes(demo, LUNCH) };
}

/**
 * The id is that of the order that was split; what `splitInTwo` returns is not used.
 */
function dividedOrder(demo: Demo) {
  const order = orderDishes(demo, LUNCH);
  splitInTwo(demo, order);
  return { orderId: order.id };
}

/**
 * Paid before the cashier comes, so that there is money to give back, in full or only 3000 of it.
 */
function paidOrder(demo: Demo) {
  const order = orderDishes(demo, LUNCH);
  payInCash(demo, order);
  return { orderId: order.id };
}

/**
 * Orders nothing: it looks for a purchase order of this supplier that the demo already holds.
 * Without one, `orderId` is undefined.
 */
function orderedGoods({ state }: Demo) {
  const supplier = supplierId('Pesquera Caleta Portales');
  return { orderId: findIn(state.purchaseOrders, (one) => one.supplierId === supplier)?.id };
}

/**
 * Switches the restaurant to stock by branch before the transfer. That is why `moves` of this way
 * has branches for keys, and its numbers cancel out: -2 in one, 2 in the other.
 */
function stockByBranch({ state }: Demo) {
  countByBranch(state, RESTAURANT);
  return { variantId: variantsOf(state, productId('Barros Luco'))[0]?.id };
}

/**
 * Kept apart from the table so that the way without network can spread it and differ in
 * `isOffline` alone.
 */
const roundAtTable: Way = {
  desk: 'round',
  dishes: { 'Cazuela de vacuno': 2 },
  table: SHARED_TABLE,
  prepare: (demo) => ({ round: orderDishes(demo, LUNCH, tableId(SHARED_TABLE)) }),
  end: 'open',
};

/**
 * The order of the keys counts. `sampleOf` multiplies a way's place by 11 and takes the remainder
 * by its number of cases: at place 2 with 9 cases, 22 leaves 4, the fifth case. A way put in the
 * middle shifts the later ones to other faults, and any change of the count or order changes what
 * a seed draws in `tryPairs`.
 */
export const WAYS = {
  cash: { desk: 'charge', choice: { method: 'Efectivo', tip: 1590 }, dishes: LUNCH },
  'cash for a weighed piece': {
    desk: 'charge',
    choice: { method: 'Efectivo' },
    dishes: { [CHEESE.name]: 1 },
  },
  'card with surcharge': { desk: 'charge', choice: { method: 'Crédito' }, dishes: LUNCH },
  'gift card': { desk: 'charge', choice: { method: 'Gift card' }, dishes: LUNCH },
  'discount, coupon and points': {
    desk: 'charge',
    choice: { couponCode: 'BOLDO10', points: 100 },
    dishes: LUNCH,
    discount: { mode: 'FIXED', value: 1000, reason: 'Vecina' },
  },
  'discount that a manager approves': {
    desk: 'charge',
    dishes: LUNCH,
    discount: { mode: 'PERCENT', value: 50, reason: 'Llegó frío' },
    prepare({ state }) {
      // The exception takes the permission for large discounts from this one member, so that 50
      // percent is more than the seller may give alone.
      const seller = state.members.get(memberId(BOLDO.email));
      if (seller) {
        addException(state, seller, { permission: 'POS_APPLY_LARGE_DISCOUNT', granted: false });
      }
      return {};
    },
  },
  'split in equal parts': {
    desk: 'split',
    choice: { parts: [['Débito', 7940], ['Débito']] },
    dishes: LUNCH,
  },
  'split over tenders': {
    desk: 'split',
    choice: { parts: [['Gift card', 5000], ['Crédito', 4000], ['Efectivo']], tip: 1000 },
    dishes: LUNCH,
  },
  'parts of a divided bill': {
    desk: 'parts',
    prepare: dividedOrder,
  },
  'parts of a divided bill by gift card': {
    desk: 'parts',
    choice: { method: 'Gift card' },
    prepare: dividedOrder,
  },
  'whole table': {
    desk: 'table',
    choice: { method: 'Efectivo' },
    prepare(demo) {
      // Only the names of the dishes are used, one of each per call, so the two sopaipillas of
      // `LUNCH` become one. Table 2 gets its own order before the two are joined, and the desk is
      // told of table 1 alone.
      for (const dish of Object.keys(LUNCH)) orderDishes(demo, { [dish]: 1 }, tableId('1'));
      orderDishes(demo, { 'Cazuela de vacuno': 1 }, tableId('2'));
      joinTables(demo, '1', '2');
      return { tableId: tableId('1') };
    },
  },
  'prepaid order': {
    desk: 'prepay',
    sells: { 'Barros Luco': 1 },
    prepare: (demo) => ({
      orderId: placeOnlineOrder(demo, {
        items: [{ product: 'Barros Luco' }],
        channel: 'QR',
        table: '2',
      }).id,
    }),
  },
  'web order': {
    desk: 'acceptance',
    sells: { 'Barros Luco': 1 },
    prepare: webOrder,
    end: 'open',
    isPrinted: true,
  },
  'web order, for the printer of the branch': {
    desk: 'acceptance',
    sells: { 'Barros Luco': 1 },
    prepare: webOrderForPrinter,
    end: 'open',
    isPrinted: true,
  },
  'saved for a pickup': {
    desk: 'pickup',
    dishes: LUNCH,
    discount: { mode: 'FIXED', value: 1000, reason: 'Vecina' },
    end: 'open',
  },
  'saved tab': { desk: 'tab', dishes: LUNCH, end: 'open' },
  'saved for the account of a table': {
    desk: 'tab',
    dishes: LUNCH,
    discount: { mode: 'PERCENT', value: 10, reason: null },
    table: SHARED_TABLE,
    prepare(demo) {
      // Something is already on the account when the cart is saved to it. The desk gets no order
      // id, only the table.
      orderDishes(demo, { 'Cazuela de vacuno': 9 }, tableId(SHARED_TABLE));
      return {};
    },
    takesOffMost: 3000,
    end: 'open',
  },
  'charge of a tab': { desk: 'order', choice: { method: 'Crédito' }, prepare: openOrder },
  'charge of a tab by gift card': {
    desk: 'order',
    choice: { method: 'Gift card', tip: 1000 },
    prepare: openOrder,
  },
  'charge of a tab over tenders': {
    desk: 'shared order',
    choice: { parts: [['Gift card', 10000], ['Débito']] },
    prepare: openOrder,
  },
  'charge of a tab in two parts': {
    desk: 'shared order',
    choice: { parts: [['Efectivo', 5000], ['Débito']] },
    prepare: openOrder,
  },
  'round on a tab': {
    desk: 'round',
    dishes: { 'Cazuela de vacuno': 2 },
    prepare: (demo) => ({ round: orderDishes(demo, LUNCH) }),
    end: 'open',
  },
  'round on a tab, for the printer of the branch': {
    desk: 'round',
    dishes: { 'Cazuela de vacuno': 2 },
    prepare: roundForPrinter,
    end: 'open',
    isPrinted: true,
  },
  'round at a table': roundAtTable,
  'round at a table without network': { ...roundAtTable, isOffline: true },
  'sale without network': {
    desk: 'charge',
    choice: { method: 'Crédito', tip: 1000 },
    dishes: LUNCH,
    discount: { mode: 'PERCENT', value: 10, reason: null },
    isOffline: true,
  },
  'split without network': {
    desk: 'split',
    choice: { parts: [['Crédito', 7940], ['Efectivo']], tip: 1000 },
    dishes: LUNCH,
    isOffline: true,
  },
  refund: { desk: 'refund', prepare: paidOrder, end: 'gone' },
  'refund of a part': {
    desk: 'refund',
    choice: { refund: 3000 },
    prepare: paidOrder,
    end: 'open',
  },
  void: { desk: 'void', prepare: openOrder, end: 'gone' },
  'line discount': {
    desk: 'line discount',
    prepare: openOrder,
    takesOff: LINE_DISCOUNT,
    end: 'open',
  },
  'new gift card': { desk: 'new gift card' },
  'reload of a gift card': { desk: 'reload' },
  'cash movement': { desk: 'movement' },
  'goods at the door': { desk: 'receipt', moves: { Harina: 5 } },
  'delivery of a supplier': { desk: 'delivery', prepare: orderedGoods, moves: { Reineta: 5 } },
  'stock count': { desk: 'count', moves: { Harina: -2 } },
  production: {
    desk: 'production',
    moves: { Huevo: -8, 'Leche entera': -1.5, 'Torta tres leches': 12 },
  },
  'transfer to another branch': {
    desk: 'transfer',
    prepare: stockByBranch,
    moves: { 'Boldo Centro': -2, 'Boldo Concón': 2 },
  },
  'saved for a table without network': {
    desk: 'tab',
    dishes: LUNCH,
    table: SHARED_TABLE,
    prepare(demo) {
      orderDishes(demo, { 'Cazuela de vacuno': 1 }, tableId(SHARED_TABLE));
      return {};
    },
    isOffline: true,
    end: 'open',
  },
  'saved for the account of a table, for the printer of the branch': {
    desk: 'tab',
    dishes: LUNCH,
    table: SHARED_TABLE,
    prepare(demo) {
      choosePrinter(demo);
      orderDishes(demo, { 'Cazuela de vacuno': 9 }, tableId(SHARED_TABLE));
      return {};
    },
    end: 'open',
    isPrinted: true,
  },
} satisfies Record<string, Way>;
/**
 * `satisfies` checks the entries yet keeps their exact keys, so this is a union of the names and
 * not just string.
 */
export type WayName = keyof typeof WAYS;
