/*
 * Runs `pendingPlan` and `acceptedPlan` over tables of orders, rights and progress, and compares
 * the main action and the sequence of the others. The orders are spread from one another, so a
 * change to `web` reaches all of them. Each row writes its other actions as one string, which is
 * split at the spaces before it is compared.
 */
import type { OnlineOrder } from '@/domain/orders/online/types';
import { acceptedPlan, pendingPlan } from './onlineOrderActionPlan';

/**
 * One hour after the `expiresAt` of the case that is past its time, and exactly a day before
 * `tomorrow`. It is passed in, so the results don't depend on the clock.
 */
const NOW = Date.parse('2026-12-23T13:00:00Z');
const ALL = { canValidate: true, canSell: true, canReject: true, canRefund: true };
const NO_SALES = { ...ALL, canSell: false };
const VIEWER = { canValidate: false, canSell: false, canReject: false };

const web = {
  status: 'PENDING',
  paymentStatus: 'PAID',
  channel: 'ONLINE',
  diningMode: 'TAKEAWAY',
  customerPhone: '+56987654321',
  total: '9000',
} as OnlineOrder;
const atTable = {
  ...web,
  paymentStatus: 'UNPAID',
  channel: 'QR',
  diningMode: 'DINE_IN',
} as OnlineOrder;
/**
 * Without a phone there is nobody to write to, so its cases expect no `chat`.
 */
const atKiosk = { ...atTable, channel: 'KIOSK', customerPhone: null } as OnlineOrder;
/**
 * The payment method is what makes this a transfer: with `null` in its place, the same pending
 * payment is expected to offer `accept` instead of `confirm-transfer`.
 */
const transferred = { ...web, paymentStatus: 'PENDING', paymentMethodId: 'bank' } as OnlineOrder;
const tomorrow = { scheduledAt: '2026-12-24T13:00:00Z' };

// At the kiosk, `collect` is the main button and `accept` moves to the rows. Without `canSell`
// nothing can be collected, so `accept` is the main button again.
test.each([
  ['paid', web, ALL, 'accept', 'print reject chat'],
  [
    'past its time',
    { ...web, expiresAt: '2026-12-23T12:00:00Z' },
    ALL,
    'accept',
    'print reject chat',
  ],
  ['unpaid, at a table', atTable, ALL, 'accept', 'collect reject chat'],
  ['unpaid, at a kiosk', atKiosk, ALL, 'collect', 'accept reject'],
  ['unpaid, for somebody who may not sell', atKiosk, NO_SALES, 'accept', 'reject'],
  ['paid by transfer', transferred, ALL, 'confirm-transfer', 'print reject'],
  [
    'being paid on the web',
    { ...transferred, paymentMethodId: null },
    ALL,
    'accept',
    'print reject chat',
  ],
  ['paid by transfer, for tomorrow', { ...transferred, ...tomorrow }, ALL, null, 'print reject'],
  ['only looked at', web, VIEWER, null, 'chat'],
])('a waiting order, %s', (_case, order, rights, main, others) => {
  // An empty string would split into `['']`, so each case of this table needs at least one other
  // action.
  expect(pendingPlan(order, rights, NOW)).toEqual({ main, others: others.split(' ') });
});

const cooking = {
  canAdvance: true,
  nextLabel: 'Marcar listo' as const,
  balanceDue: '9000',
  canCancel: true,
  canComplete: false,
  isPaidAhead: false,
};
const served = { ...cooking, nextLabel: null, canCancel: false };
const closed = { ...served, balanceDue: null };

// The same orders with `isPaidFirst` set. Whoever may not sell gets no main button at the table,
// and `accept` is left among the rows.
test.each([
  ['at a table', atTable, ALL, 'collect', 'accept reject chat'],
  ['for somebody who may not sell', atTable, NO_SALES, null, 'accept reject chat'],
  ['whose transfer waits', transferred, ALL, 'confirm-transfer', 'print reject'],
])('an order that is paid first, %s', (_case, order, rights, main, others) => {
  expect(pendingPlan(order, rights, NOW, true)).toEqual({ main, others: others.split(' ') });
});

// A balance of '0.00' is a filled string and still offers no `charge`. For tomorrow's order
// `advance`, `charge` and `assign-courier` are all held back, though its progress would allow
// them. `chat` goes too once nothing else is left.
test.each([
  ['is cooked, unpaid', web, cooking, 'advance', 'charge print cancel chat'],
  ['has only a balance left', atTable, served, 'charge', 'chat'],
  ['has a balance of nothing', atTable, { ...served, balanceDue: '0.00' }, null, ''],
  [
    'is cooked, paid',
    web,
    { ...cooking, balanceDue: null, canCancel: false, isPaidAhead: true },
    'advance',
    'print refund chat',
  ],
  [
    'has to be taken to its customer',
    { ...web, diningMode: 'DELIVERY' } as OnlineOrder,
    { ...cooking, needsCourier: true },
    'advance',
    'charge assign-courier cancel chat',
  ],
  [
    'is for tomorrow',
    { ...web, ...tomorrow },
    { ...cooking, needsCourier: true },
    null,
    'print cancel chat',
  ],
  [
    'is paid and handed over, and was left open',
    web,
    { ...closed, canComplete: true, isPaidAhead: true },
    'complete',
    'print refund chat',
  ],
  ['is closed', { ...web, posOrderStatus: 'COMPLETED' } as OnlineOrder, closed, null, ''],
])('an accepted order that %s', (_case, order, progress, main, others) => {
  // The status is overwritten because the fixtures are `PENDING`; what differs between the cases
  // is the progress and the other fields.
  const plan = acceptedPlan({ ...order, status: 'PREPARING' }, progress, ALL, NOW);
  // `''.split(' ')` gives `['']`, which the filter turns into the empty list that a plan without
  // rows has.
  expect(plan).toEqual({ main, others: others.split(' ').filter(Boolean) });
});
