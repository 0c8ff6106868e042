/*
 * Checks what the settings of a branch change, by doing the same thing under different settings.
 * One demo server runs for all tests, so each case begins with `demo.reset()` and then writes its
 * rules straight into the state. Actions go through the HTTP API by way of `call`, or through
 * helpers that work on the state directly. The tests then compare the answer, or the records in
 * `demo.state`, which the server shares with them.
 */
import type { BranchSettings } from '@/domain/branches/types';
import { found } from '../engine/refusal';
import type { Order } from '../records/sales';
import { BRANCHES, RESTAURANT } from '../seed/businesses';
import { paymentMethodId, productId } from '../seed/catalog';
import { courierId } from '../seed/couriers';
import { tableId } from '../seed/floor';
import { SAMPLE_MEMBER } from '../seed/loyalty';
import { memberId, SAMPLE_PASSWORD } from '../seed/people';
import { orderAt, payInCash } from '../seed/staff';
import { stationId } from '../seed/stations';
import { SAMPLE_TILL } from '../seed/tills';
import { type Demo, startDemo } from '../startDemo';
import { placeOnlineOrder } from './guests';
import { isLow, stockOf } from './inventoryItems';
import { moveStock } from './stockBook';
import { addException } from './teamAccess';

let demo: Demo;
beforeAll(async () => {
  demo = await startDemo();
});
afterAll(() => demo.close());

/**
 * One type for all answers: the fields of a refusal, those of a record, and an array for routes
 * that answer a list. Which of them are there depends on the route, hence the optional fields.
 */
type Answer = {
  statusCode?: number;
  errorCode?: string;
  id?: string;
  documentId?: string;
  status?: string;
} & unknown[];

/**
 * Signs in anew for each call, then sends the request for the central branch. Without a `body` it
 * is a GET, so an action that needs no data must still pass `{}`.
 */
async function call(
  email: string,
  path: string,
  body?: object,
  write: 'POST' | 'PATCH' = 'POST',
): Promise<Answer> {
  // The sign-in has no token yet and is a POST whatever `write` says; `write` counts for the
  // second request alone.
  const send = async (to: string, content?: object, token = '') => {
    const response = await fetch(`${demo.apiUrl}/${to}`, {
      method: content ? (token ? write : 'POST') : 'GET',
      headers: { Authorization: `Bearer ${token}`, 'X-Branch-Id': BRANCHES.center },
      body: content && JSON.stringify(content),
    });
    // The body is parsed in any case, so a route that answers 204 would make this helper throw.
    return response.json();
  };
  const { accessToken } = await send('auth/login', { email, password: SAMPLE_PASSWORD });
  return send(path, body, accessToken);
}

const [OWNER, MANAGER, CASHIER, WAITER] = [
  'duena@boldo.test',
  'encargada@boldo.test',
  'caja@boldo.test',
  'garzon@boldo.test',
] as const;

/** What came of it: why it was refused, or "done". */
async function outcome(answer: Promise<Answer>) {
  // A refusal without an error code falls back to its status, so a test may expect the number 409.
  // An answer with neither counts as done.
  const { errorCode, statusCode } = await answer;
  return errorCode ?? statusCode ?? 'done';
}

/**
 * `item` is spread last, so a case can add to the line or replace parts of it, as the one with
 * `openPrice` does. The seller is also the waiter of the sale.
 */
const sell = (
  email: string,
  product: string,
  unitPrice: string,
  item: object = {},
  path = 'pos-orders',
) =>
  call(email, path, {
    sessionId: SAMPLE_TILL,
    waiterId: memberId(email),
    channel: 'POS',
    diningMode: 'TAKEAWAY',
    offlineId: 'venta',
    items: [{ productId: productId(product), quantity: 1, unitPrice, ...item }],
  });

/** Of an order that the waiter took. */
const charge = (email: string, order: Order = orderAt(demo, null, [['Espresso', 1]])) =>
  call(email, `pos-orders/${order.id}/payments`, {
    paymentMethodId: paymentMethodId('Efectivo'),
    amount: Number(order.items[0]?.lineTotal),
    offlineId: 'pago',
  });

/** Of guests at a table who pay before the kitchen begins. */
const collect = (email: string) => {
  // The order is placed in the state directly, and only the payment goes through the API under
  // test. `espresso` is declared further down, which works because it is read when the helper
  // runs.
  const { id } = placeOnlineOrder(demo, { items: espresso, channel: 'QR', table: 'T1' });
  return call(email, `online-orders/${id}/collect-prepay`, {
    paymentMethodId: paymentMethodId('Efectivo'),
  });
};

/**
 * The owner takes the payment whoever is named, so `email` decides the completing step alone. A
 * refusal then belongs to that step and not to the charge.
 */
async function complete(email: string, loyaltyIdentifier: string | null = null) {
  const order = Object.assign(orderAt(demo, null, [['Espresso', 1]]), { loyaltyIdentifier });
  const { id } = await charge(OWNER, order);
  return call(email, `pos-orders/${order.id}/payments/${id}/complete`, {});
}

/**
 * The order is placed without HTTP, so a refusal arrives as an exception and not as an answer. Any
 * exception counts as refused.
 */
function guestOrders(order: Parameters<typeof placeOnlineOrder>[1]) {
  try {
    return placeOnlineOrder(demo, order).status;
  } catch {
    return 'refused';
  }
}

/**
 * The order is paid already, so the sale made from it waits for no payment.
 */
const accept = (product = 'Barros Luco') => {
  const { id } = placeOnlineOrder(demo, {
    items: [{ product }],
    paymentStatus: 'PAID',
  });
  return call(OWNER, `online-orders/${id}/convert`, {});
};

/**
 * The PIN is the same with the switch on and off, so the setting alone makes the difference.
 */
const approval = (action: string) =>
  outcome(call(CASHIER, 'pos/approve-action', { action, pin: '2468', context: {} }));

/**
 * Writes the status straight into the state, without the closing route and its count of the cash.
 */
const closeTill = () =>
  Object.assign(demo.state.tills.get(SAMPLE_TILL) ?? {}, { status: 'CLOSED' });

const openTill = (email: string, how: object = {}) =>
  outcome(call(email, 'pos-sessions', { openingFloat: 0, ...how }));

const discount = (email: string) =>
  call(email, `pos-orders/${orderAt(demo, null, [['Espresso', 1]]).id}/adjustments`, {
    type: 'DISCOUNT',
    mode: 'PERCENT',
    value: 60,
  });

/** One after the other, of one line or of all. Answers what came of the last. */
async function discountInParts(parts: readonly ('line' | 'all')[]) {
  // All parts go to one order, so the case shows whether small discounts are judged by what they
  // come to together. Just the last answer is returned; an earlier refusal would not show.
  const order = orderAt(demo, null, [['Espresso', 1]]);
  const orderItemId = order.items[0]?.id;
  let last: unknown;
  for (const part of parts) {
    const body = { type: 'DISCOUNT', mode: 'PERCENT', value: 9 };
    const target = part === 'line' ? { ...body, orderItemId } : body;
    last = await outcome(call(CASHIER, `pos-orders/${order.id}/adjustments`, target));
  }
  return last;
}

/** How many times a customer got points for it. */
async function earned(work: () => Promise<unknown>) {
  // Counts new rows of any kind, so it tells how often points were booked and not how many.
  const count = demo.state.loyaltyTransactions.size;
  await work();
  return demo.state.loyaltyTransactions.size - count;
}

/**
 * Joins the subjects of all mails in the state: none gives an empty text, and a second mail would
 * make the comparison fail.
 */
const mailsAfter = async (work: () => Promise<unknown>) => {
  await work();
  return demo.state.mails.map(({ subject }) => subject).join();
};

const espresso = [{ product: 'Espresso' }];

/**
 * A function and not a constant, because `demo` does not exist until `beforeAll` has run, and a
 * reset may come between two uses.
 */
const rules = () => found(demo.state.branches.get(BRANCHES.center), 'the branch').settings;

/**
 * `notifyEmail` is set in every case, so that those about mails have somebody to write to. The
 * value stands beside the result in the comparison, so a failure shows under which setting it
 * came.
 */
async function expectWith(key: string, value: unknown, act: () => unknown, expected: unknown) {
  demo.reset();
  Object.assign(rules(), { notifyEmail: 'jefa@boldo.test', [key]: value });
  expect([value, await act()]).toEqual([value, expected]);
}

/** A switch, what somebody does, and what comes of it while the switch is on and off. */
type Case = [keyof BranchSettings, () => unknown, on: unknown, off: unknown];

// Each row holds a function because the table is built before the demo starts. The same key may
// come more than once, for different ways into the same rule.
it.each<Case>([
  ['allowWaiterCharge', () => outcome(charge(WAITER)), 'done', 'PERMISSION_DENIED'],
  ['allowWaiterCharge', () => outcome(collect(WAITER)), 'done', 'PERMISSION_DENIED'],
  [
    'allowCrossCashierSettlement',
    () => outcome(charge(CASHIER)),
    'done',
    'CROSS_CASHIER_SETTLEMENT_DISABLED',
  ],
  [
    'requiresOpenSession',
    () => {
      // The sale is made while the till is open, so that the charge alone meets the closed one.
      const order = orderAt(demo, null, [['Espresso', 1]]);
      closeTill();
      return outcome(charge(CASHIER, order));
    },
    'NO_OPEN_SESSION',
    'done',
  ],
  [
    'requireClockInForSession',
    () => outcome(sell(CASHIER, 'Espresso', '1990')),
    'CASHIER_NOT_CLOCKED_IN',
    'done',
  ],
  [
    'inventoryBlockOnInsufficient',
    () => outcome(sell(CASHIER, 'Machas a la parmesana', '11900')),
    'INSUFFICIENT_STOCK',
    'done',
  ],
  [
    'inventoryBlockOnInsufficient',
    () => outcome(accept('Machas a la parmesana')),
    'INSUFFICIENT_STOCK',
    'done',
  ],
  [
    'allowPickupOrders',
    () => outcome(sell(CASHIER, 'Espresso', '1990', {}, 'pos-orders/pickup')),
    'done',
    'PICKUP_ORDERS_DISABLED',
  ],
  [
    'requireManagerForPriceOverride',
    () => outcome(sell(CASHIER, 'Varios', '5', { openPrice: 5 })),
    'APPROVAL_REQUIRED',
    'PERMISSION_DENIED',
  ],
  ['posApprovalCodesEnabled', () => approval('POS_VOID_ORDER'), 'done', 'PERMISSION_DENIED'],
  ['requireManagerForVoid', () => approval('POS_VOID_ORDER'), 'done', 'PERMISSION_DENIED'],
  ['requireManagerForRefund', () => approval('POS_REFUND'), 'done', 'PERMISSION_DENIED'],
  ['requireManagerForCashOut', () => approval('POS_CASH_OUT'), 'done', 'PERMISSION_DENIED'],
  ['acceptsOnlineOrders', () => guestOrders({ items: espresso }), 'PENDING', 'refused'],
  [
    'qrOrderingEnabled',
    () => guestOrders({ items: espresso, channel: 'KIOSK' }),
    'PENDING',
    'refused',
  ],
  ['requiresReviewBeforeFulfillment', async () => (await accept()).status, 'PENDING', 'PREPARING'],
  [
    'loyaltyAutoEarnOnOnlineOrder',
    () => earned(async () => call(OWNER, `pos-orders/${(await accept()).id}/complete`, {})),
    1,
    0,
  ],
  ['loyaltyAutoEarnOnPayment', () => earned(() => complete(OWNER, SAMPLE_MEMBER)), 1, 0],
  ['loyaltyEnabled', () => earned(() => complete(OWNER, SAMPLE_MEMBER)), 1, 0],
  ['requireManagerForLargeDiscount', () => outcome(discount(CASHIER)), 'APPROVAL_REQUIRED', 'done'],
  [
    'requireManagerForLargeDiscount',
    () => discountInParts(['line', 'line', 'line']),
    'APPROVAL_REQUIRED',
    'done',
  ],
  [
    'requireManagerForLargeDiscount',
    () => discountInParts(['all', 'line', 'all']),
    'APPROVAL_REQUIRED',
    'done',
  ],
  ['allowMultipleOpenSessions', () => openTill(MANAGER), 'done', 'POS_SESSION_ALREADY_OPEN'],
  [
    'allowMultipleOpenSessions',
    () => outcome(sell(MANAGER, 'Espresso', '1990')),
    'POS_SESSION_NOT_OWNED',
    'done',
  ],
  [
    'cashierCanOpenSession',
    () => {
      // With the sample till still open, the rule about several open sessions could decide the
      // answer instead.
      closeTill();
      return openTill(CASHIER);
    },
    'done',
    'POS_SESSION_OPEN_NOT_ALLOWED',
  ],
  [
    'requireOpeningCountForSession',
    () => {
      // This refusal has no error code, so `outcome` gives its status, 409.
      closeTill();
      return openTill(CASHIER);
    },
    409,
    'done',
  ],
  [
    'requireManagerPinToSkipOpeningCount',
    () => {
      closeTill();
      // Skipping the count matters only where a count is required. `expectWith` sets just the key
      // under test, so this second rule is set here.
      rules().requireOpeningCountForSession = true;
      return openTill(CASHIER, { skipOpeningCountReason: 'Apurados' });
    },
    'APPROVAL_REQUIRED',
    'done',
  ],
  [
    'requireRefundEvidence',
    () => {
      const order = orderAt(demo, null, [['Espresso', 1]]);
      payInCash(demo, order);
      const refundMethodId = paymentMethodId('Efectivo');
      // The refund carries no evidence, which is all that the rule can object to.
      const refund = { strategy: 'SINGLE', refundMethodId, reason: 'Llegó frío' };
      return outcome(call(OWNER, `pos-orders/${order.id}/payments/refund-order`, refund));
    },
    'REFUND_EVIDENCE_REQUIRED',
    'done',
  ],
  [
    'notifyManagerOnLowStock',
    () => {
      // Takes an item that has a minimum and is still above it, so that the fall happens within
      // the case. With 12 on hand and a minimum of 5, the movement of `-12` leaves 0.
      const plenty = stockOf(demo.state, RESTAURANT).find(
        (item) => item.reorderPoint && !isLow(item),
      );
      const item = found(plenty, 'an item above its minimum');
      return mailsAfter(async () =>
        moveStock(demo, item, `-${item.quantityOnHand}`, { type: 'MANUAL_ADJUSTMENT' }),
      );
    },
    'Stock bajo',
    '',
  ],
  [
    'notifyManagerOnFailedDte',
    async () => {
      // The rejection is set up before the document is issued; the looks that follow bring it to
      // light, and the mail with it.
      demo.settings.rejectsTaxDocuments = true;
      const { documentId } = await call(OWNER, 'dte/issue', {
        docType: 'BOLETA_ELECTRONICA',
        orderId: orderAt(demo, null, [['Espresso', 1]]).id,
        netAmount: '1990.00',
        taxAmount: '0.00',
        exemptAmount: '0',
        totalAmount: '1990.00',
      });
      // The tax service decides at the third look.
      return mailsAfter(async () => {
        for (let look = 0; look < 3; look++) await call(OWNER, `dte/${documentId}`);
      });
    },
    'Boleta fallida',
    '',
  ],
  ['notifyManagerOnLargeDiscount', () => mailsAfter(() => discount(OWNER)), 'Descuento grande', ''],
  [
    'kdsEnabled',
    async () => {
      // The length is compared to get a plain true or false. An answer that is no list has no
      // length and would count as false, too.
      orderAt(demo, null, [['Barros Luco', 1]]);
      return (await call(OWNER, `kds-screens/${stationId('Cocina')}/board`)).length > 0;
    },
    true,
    false,
  ],
  [
    'notifyManagerOnSessionDiff',
    () => mailsAfter(() => call(OWNER, `pos-sessions/${SAMPLE_TILL}/close`, { countedCash: 1 })),
    'Diferencia de caja',
    '',
  ],
])('%s, on and off', async (key, act, on, off) => {
  // Both values run, each after its own reset. A case whose outcome did not depend on the switch
  // would fail one of the two.
  await expectWith(key, true, act, on);
  await expectWith(key, false, act, off);
});

// Rules that hold a number, tried with it and then with null. An espresso at 1990 is below the
// minimum of 9000 and is refused, but passes without a minimum. A threshold of 0 takes in any
// sale, so the cashier needs approval while the manager does not.
it.each<[keyof BranchSettings, number, () => unknown, at: unknown, unset: unknown]>([
  ['minOnlineOrderAmount', 9000, () => guestOrders({ items: espresso }), 'refused', 'PENDING'],
  [
    'posCompleteApprovalThreshold',
    0,
    () => outcome(complete(CASHIER)),
    'APPROVAL_REQUIRED',
    'done',
  ],
  ['posCompleteApprovalThreshold', 0, () => outcome(complete(MANAGER)), 'done', 'done'],
])('%s of %d, and without one', async (key, value, act, at, unset) => {
  await expectWith(key, value, act, at);
  await expectWith(key, null, act, unset);
});

// After the mode come the status once paid and the status once cooked. Under
// `AUTO_UNLESS_IN_KITCHEN` the paid sale stays `PENDING` while the dish is still to be made, and
// the kitchen's `READY` completes it. Under `MANUAL` the same step goes no further than `READY`.
it.each([
  ['AUTO_ON_PAYMENT', 'COMPLETED', 'COMPLETED'],
  ['AUTO_UNLESS_IN_KITCHEN', 'PENDING', 'COMPLETED'],
  ['MANUAL', 'PENDING', 'READY'],
] as const)('%s leaves a paid sale %s, and %s once it is cooked', async (mode, paid, cooked) => {
  demo.reset();
  rules().posOrderCompletionMode = mode;
  const order = orderAt(demo, null, [['Barros Luco', 1]]);
  const { id } = await charge(OWNER, order);
  await call(OWNER, `pos-orders/${order.id}/payments/${id}/complete`, {});
  // `order` is the record in the state and not a copy from an answer, so its status is current
  // after each call.
  expect(order.status).toBe(paid);
  const line = `kds-screens/${stationId('Cocina')}/items/${order.items[0]?.id}/status`;
  await call(OWNER, line, { status: 'READY' }, 'PATCH');
  expect(order.status).toBe(cooked);
});

it('a sale waits for its review though it is paid, and what the kitchen had before stays there', async () => {
  demo.reset();
  const kitchen = `kds-screens/${stationId('Cocina')}`;
  // Gives the ids of the sales on the kitchen's board, in the board's own order, which the
  // comparisons below rely on.
  const board = async () => {
    const lines = (await call(OWNER, `${kitchen}/board`)) as { orderId: string }[];
    return lines.map(({ orderId }) => orderId);
  };
  const earlier = orderAt(demo, null, [['Barros Luco', 1]]);
  // Set between the two sales: the earlier one is in the kitchen already, while the next must wait
  // for its review.
  rules().requiresReviewBeforeFulfillment = true;
  const order = orderAt(demo, null, [['Barros Luco', 1]]);
  const { id } = await charge(OWNER, order);
  await call(OWNER, `pos-orders/${order.id}/payments/${id}/complete`, {});
  expect([order.status, await board()]).toEqual(['PENDING', [earlier.id]]);

  // Letting the sale through puts it on the board behind the earlier one. It is paid by then, so
  // the kitchen's `READY` below completes it at once.
  await call(OWNER, `pos-orders/${order.id}/prepare`, {});
  expect([order.status, await board()]).toEqual(['PREPARING', [earlier.id, order.id]]);
  await call(OWNER, `${kitchen}/items/${order.items[0]?.id}/status`, { status: 'READY' }, 'PATCH');
  expect(order.status).toBe('COMPLETED');

  // Placed while reviews are still required, so it is waiting when the rule is switched off. It
  // then has to show up on the board, where the completed sale no longer is.
  const last = orderAt(demo, null, [['Barros Luco', 1]]);
  const path = `branches/${BRANCHES.center}/settings`;
  await call(OWNER, path, { requiresReviewBeforeFulfillment: false }, 'PATCH');
  expect(await board()).toEqual([earlier.id, last.id]);
});

// A web delivery needs both its payment and its hand-over to end. The rows put the payment before
// the hand-over, after it, or on the web, where the till takes nothing.
it.each(['paid first', 'brought first', 'paid on the web'])(
  'a web delivery that is %s ends with the second of both',
  async (way) => {
    demo.reset();
    const { id } = placeOnlineOrder(demo, {
      items: [{ product: 'Barros Luco' }],
      diningMode: 'DELIVERY',
      paymentStatus: way === 'paid on the web' ? 'PAID' : 'UNPAID',
    });
    const order = found(
      demo.state.orders.get((await call(OWNER, `online-orders/${id}/convert`, {})).id ?? ''),
      'the sale',
    );
    const pay = async () => {
      const payment = await charge(OWNER, order);
      await call(OWNER, `pos-orders/${order.id}/payments/${payment.id}/complete`, {});
    };
    // At most one of the two `pay` lines runs; for the order paid on the web neither does.
    if (way === 'paid first') await pay();
    await call(OWNER, `pos-orders/${order.id}/ready`, {});
    await call(OWNER, `pos-orders/${order.id}/deliver`, {});
    if (way === 'brought first') await pay();
    // The lines must count as taken as well, not just the sale as completed.
    expect([order.status, order.items.every(({ isTaken }) => isTaken)]).toEqual([
      'COMPLETED',
      true,
    ]);
  },
);

it('what was paid on the web alone ends as if the sale had it, and a till may still charge it', async () => {
  demo.reset();
  demo.settings.salesTellWebPayments = false;
  const items = [{ product: 'Barros Luco' }];
  const { id } = placeOnlineOrder(demo, { items, paymentStatus: 'PAID' });
  await call(OWNER, `online-orders/${id}/convert`, {});
  const order = saleOf(id);
  // With the setting off, the answer shows nothing paid although the web order is `PAID`.
  expect(await call(OWNER, `pos-orders/${order.id}`)).toMatchObject({ amountPaid: '0.00' });
  // No completing call follows this charge, unlike in the other tests, so the sale has to end on
  // the strength of the web payment.
  await charge(OWNER, order);
  await call(OWNER, `pos-orders/${order.id}/ready`, {});
  await call(OWNER, `pos-orders/${order.id}/deliver`, {});
  expect(order.status).toBe('COMPLETED');
});

it.each([true, false])('a paid phone order is closed without a courier: %p', async (closes) => {
  demo.reset();
  demo.settings.closesPaidDeliveries = closes;
  rules().posOrderCompletionMode = 'AUTO_ON_PAYMENT';
  const order = orderAt(demo, null, [['Barros Luco', 1]]);
  // The state of a phone order is written by hand, so no courier is ever assigned to it. The
  // completed payment then closes it or leaves it waiting, as `closesPaidDeliveries` says.
  Object.assign(order, { status: 'AWAITING_DELIVERY', diningMode: 'DELIVERY' });
  const { id } = await charge(OWNER, order);
  await call(OWNER, `pos-orders/${order.id}/payments/${id}/complete`, {});
  expect(order.status).toBe(closes ? 'COMPLETED' : 'AWAITING_DELIVERY');
});

const AT_TABLE = { channel: 'QR', table: 'T1' } as const;

type Wish = Partial<Parameters<typeof placeOnlineOrder>[1]>;

// The two statuses are those after the kitchen's `READY` and after the hand-over. A pickup still
// has to be fetched and so stays `READY` in each mode, while a paid table ends with the cooking
// unless the mode is `MANUAL`.
it.each<[what: string, Wish, mode: BranchSettings['posOrderCompletionMode'], string, string]>([
  ['a pickup', {}, 'AUTO_ON_PAYMENT', 'READY', 'COMPLETED'],
  ['a pickup', {}, 'AUTO_UNLESS_IN_KITCHEN', 'READY', 'COMPLETED'],
  ['a pickup', {}, 'MANUAL', 'READY', 'DELIVERED'],
  ['a table', AT_TABLE, 'AUTO_ON_PAYMENT', 'COMPLETED', 'COMPLETED'],
  ['a table', AT_TABLE, 'MANUAL', 'READY', 'DELIVERED'],
])(
  'paid on the web, %s (%j) under %s is %s once cooked, and %s once handed over',
  async (...row) => {
    const [, wish, mode, cooked, handedOver] = row;
    demo.reset();
    Object.assign(rules(), { posOrderCompletionMode: mode, loyaltyEnabled: true });
    rules().loyaltyAutoEarnOnOnlineOrder = true;
    const items = [{ product: 'Barros Luco' }];
    const { id } = placeOnlineOrder(demo, { items, paymentStatus: 'PAID', ...wish });
    // Covers both steps, since either may be the one that ends the sale. The single booking
    // expected below shows that points are neither missed nor given twice.
    const points = await earned(async () => {
      await call(OWNER, `online-orders/${id}/convert`, {});
      const order = saleOf(id);
      const line = `kds-screens/${stationId('Cocina')}/items/${order.items[0]?.id}/status`;
      await call(OWNER, line, { status: 'READY' }, 'PATCH');
      expect(order.status).toBe(cooked);
      // For a table that is completed already, this call must leave the status as it is.
      await call(OWNER, `pos-orders/${order.id}/deliver`, {});
      expect(order.status).toBe(handedOver);
    });
    expect(points).toBe(1);
    const isOver = handedOver === 'COMPLETED';
    expect(saleOf(id).items.map(({ isTaken = false }) => isTaken)).toEqual([isOver]);
    // A table stays occupied until its sale is completed, so `DELIVERED` under `MANUAL` does not
    // free it. A pickup has no table, and `T1` stays available throughout.
    const isTaken = Boolean(wish.table) && !isOver;
    expect(demo.state.tables.get(tableId('T1'))?.status).toBe(isTaken ? 'OCCUPIED' : 'AVAILABLE');
  },
);

/**
 * Finds the sale that a web order was turned into, so it can be used only after the convert call.
 */
const saleOf = (onlineId: string) => {
  const { convertedToPosOrderId } = demo.state.onlineOrders.get(onlineId) ?? {};
  return found(demo.state.orders.get(convertedToPosOrderId ?? ''), 'the sale');
};

// The sale ends `COMPLETED` or `DELIVERED` according to the mode, but the points are booked in
// both cases.
it.each([
  ['READY', 'AUTO_UNLESS_IN_KITCHEN', 'COMPLETED'],
  ['PREPARING', 'AUTO_UNLESS_IN_KITCHEN', 'COMPLETED'],
  ['PREPARING', 'MANUAL', 'DELIVERED'],
] as const)(
  'whoever is served by a courier gets points, also where the kitchen left it %s (%s)',
  async (status, mode, served) => {
    demo.reset();
    Object.assign(rules(), { loyaltyEnabled: true, loyaltyAutoEarnOnOnlineOrder: true });
    rules().posOrderCompletionMode = mode;
    const items = [{ product: 'Barros Luco' }];
    const { id } = placeOnlineOrder(demo, { items, diningMode: 'DELIVERY' });
    await call(OWNER, `online-orders/${id}/convert`, {});
    const order = saleOf(id);
    // Just the first row has the kitchen finish; in the others the courier leaves with the sale as
    // the convert call left it.
    if (status === 'READY') await call(OWNER, `pos-orders/${order.id}/ready`, {});
    const sent = { posOrderId: order.id, courierId: courierId('Javiera Muñoz') };
    const delivery = await call(OWNER, 'delivery-assignments', sent);
    // The order was placed without a payment, so the way of paying goes along with the news of the
    // delivery.
    const paid = { status: 'DELIVERED', paymentMethodId: paymentMethodId('Efectivo') };
    const step = `delivery-assignments/mine/${delivery.id}/status`;
    expect(await earned(() => call(WAITER, step, paid, 'PATCH'))).toBe(1);
    expect(order.status).toBe(served);
  },
);

it.each([
  ['a pickup', {}, 'READY'],
  ['a table', AT_TABLE, 'COMPLETED'],
])(
  'the kitchen keeps what %s ordered and the till charges meanwhile',
  async (_who, wish, cooked) => {
    demo.reset();
    rules().posOrderCompletionMode = 'AUTO_ON_PAYMENT';
    const { id } = placeOnlineOrder(demo, { items: [{ product: 'Barros Luco' }], ...wish });
    await call(OWNER, `online-orders/${id}/convert`, {});
    const order = saleOf(id);
    const payment = await charge(OWNER, order);
    await call(OWNER, `pos-orders/${order.id}/payments/${payment.id}/complete`, {});
    const kitchen = `kds-screens/${stationId('Cocina')}`;
    // `AUTO_ON_PAYMENT` would complete a sale made at the till here. One from the web has to stay
    // on the board until it is cooked, or the kitchen would lose the dish.
    expect(await call(OWNER, `${kitchen}/board`)).toMatchObject([{ orderId: order.id }]);
    await call(
      OWNER,
      `${kitchen}/items/${order.items[0]?.id}/status`,
      { status: 'READY' },
      'PATCH',
    );
    expect(order.status).toBe(cooked);
  },
);

it('what goes back takes its points along, also before they are earned', async () => {
  demo.reset();
  Object.assign(rules(), { loyaltyEnabled: true, loyaltyAutoEarnOnOnlineOrder: true });
  // Takes the account added last, as a map keeps the order of insertion. The second customer has
  // another phone, so the last check reads a new account and not the first one.
  const points = () => [...demo.state.loyaltyAccounts.values()].at(-1)?.points;
  const orderTwo = async (customerPhone: string) => {
    const items = [{ product: 'Barros Luco', quantity: 2 }];
    const { id } = placeOnlineOrder(demo, { items, customerPhone, paymentStatus: 'PAID' });
    await call(OWNER, `online-orders/${id}/convert`, {});
    return saleOf(id);
  };
  const handOver = async ({ id }: Order) => {
    for (const step of ['ready', 'deliver']) await call(OWNER, `pos-orders/${id}/${step}`, {});
  };
  // Gives back 7900, the price of one of the two dishes, from the first payment of the sale.
  const giveOneBack = ({ id, payments }: Order) =>
    call(OWNER, `pos-orders/${id}/payments/${payments[0]?.id}/refund`, {
      amount: 7900,
      refundMethodId: paymentMethodId('Efectivo'),
      reason: 'Llegó frío',
    });
  const order = await orderTwo('+56911112222');
  await handOver(order);
  // Two dishes at 7900 make 15800 and 15 points. With one given back 7900 is left, which makes 7,
  // and with both given back nothing is left. The numbers fit one point for each full 1000.
  expect(points()).toBe(15);
  await giveOneBack(order);
  expect(points()).toBe(7);
  await giveOneBack(order);
  expect([points(), order.status]).toEqual([0, 'REFUNDED']);

  const next = await orderTwo('+56933334444');
  // Here the refund comes before the hand-over, so points are earned on the remaining 7900 alone:
  // 7 and not 15.
  await giveOneBack(next);
  await handOver(next);
  expect(points()).toBe(7);
});

// Orders that confirm themselves go straight to `PREPARING`, unless a payment is still awaited: a
// transfer nobody has seen, or a table that must pay first.
it.each<[string, BranchSettings, Partial<Parameters<typeof placeOnlineOrder>[1]>, string]>([
  ['a web order', { onlineOrderConfirmMode: 'AUTO' }, {}, 'PREPARING'],
  [
    'one whose transfer nobody has seen',
    { onlineOrderConfirmMode: 'AUTO' },
    { paymentStatus: 'PENDING' },
    'PENDING',
  ],
  ['a table', { qrConfirmMode: 'AUTO', qrOrderFlow: 'DIRECT' }, AT_TABLE, 'PREPARING'],
  [
    'a table that pays first',
    { qrConfirmMode: 'AUTO', qrOrderFlow: 'PREPAY' },
    AT_TABLE,
    'PENDING',
  ],
])('where nobody looks at orders, that of %s', (_what, settings, order, status) => {
  demo.reset();
  Object.assign(rules(), settings);
  expect(guestOrders({ items: espresso, ...order })).toBe(status);
  // The same order once more without an open till: now it has to wait, whatever the settings say.
  closeTill();
  expect(guestOrders({ items: espresso, ...order })).toBe('PENDING');
});

// Orders from tables follow `qrConfirmMode`, those from the web store `onlineOrderConfirmMode`.
// The second row sets the strict mode for the store alone, and it must not touch the order of a
// table.
it.each<[string, BranchSettings, string]>([
  ['by their own rule', { qrConfirmMode: 'MANUAL_MANAGER' }, 'APPROVAL_REQUIRED'],
  ['not by that of the web store', { onlineOrderConfirmMode: 'MANUAL_MANAGER' }, 'done'],
])("a manager lets the tables' orders through %s", async (_how, settings, answer) => {
  demo.reset();
  Object.assign(rules(), settings);
  const cashier = found(demo.state.members.get(memberId(CASHIER)), 'the cashier');
  // Takes the permission away from this cashier, so that a mode asking for a manager has somebody
  // to stop.
  addException(demo.state, cashier, { permission: 'ONLINE_ORDER_APPROVE', granted: false });
  const { id } = placeOnlineOrder(demo, { items: espresso, ...AT_TABLE });
  expect(await outcome(call(CASHIER, `online-orders/${id}/convert`, {}))).toBe(answer);
});
