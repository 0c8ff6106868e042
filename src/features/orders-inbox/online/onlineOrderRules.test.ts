/*
 * Checks the rules for online orders without a page or a backend: what a row shows and whether it
 * offers acceptance, how orders fall into sections, and which ones are accepted without anybody's
 * tap. The helpers build a plain pending order from the web, and each case overrides just the
 * fields it is about. Rows and automatic acceptance get the time as an argument, so all ages are
 * counted from one fixed moment.
 */
import type { BranchSettings } from '@/domain/branches/types';
import { isToBePaidFirst } from '@/domain/orders/online/channelRules';
import type { OnlineOrder } from '@/domain/orders/online/types';
import { wouldAutoAccept } from '@/domain/orders/online/wouldAutoAccept';
import { colors } from '@/ui/tokens';
import { buildOnlineOrderSections } from './onlineOrderSections';
import { onlineRowProps } from './onlineRowProps';

const now = Date.parse('2027-03-10T15:00:00Z');
const MINUTE = 60_000;
/**
 * Negative minutes lie in the past: -5 gives 14:55 on that day.
 */
const inMinutes = (minutes: number) => new Date(now + minutes * MINUTE).toISOString();

/**
 * The cast lets a case leave out the fields that its rule doesn't read. The id is longer than
 * eight characters on purpose of the label "#9f8e7d6c", which shows the first eight.
 */
const order = (fields: Partial<OnlineOrder> = {}) =>
  ({
    id: '9f8e7d6c5b4a',
    status: 'PENDING',
    paymentStatus: 'UNPAID',
    channel: 'ONLINE',
    diningMode: 'TAKEAWAY',
    createdAt: inMinutes(-5),
    total: '8900.00',
    items: [],
    ...fields,
  }) as unknown as OnlineOrder;

const item = (requiresConfirmation: boolean) =>
  ({ requiresConfirmation }) as OnlineOrder['items'][number];

describe('the row of an online order', () => {
  // May be declared before onAccept, since it reads it only when a test calls it.
  const rowOf = (fields?: Partial<OnlineOrder>, canAccept = true) =>
    onlineRowProps(order(fields), now, { canAccept, accepting: false, onAccept });
  const onAccept = jest.fn();

  // Fifteen minutes is the first age that counts as stale. An order of an hour ago doesn't, if it
  // is wanted later or was accepted already.
  it.each<[string, Partial<OnlineOrder>, object]>([
    ['a code', { shortCode: 'K7', customerName: 'Ana' }, { idLabel: 'K7' }],
    ['a name', { customerName: 'Ana', customerPhone: '+569' }, { idLabel: 'Ana' }],
    ['nothing', {}, { idLabel: '#9f8e7d6c', origin: '', service: 'Para llevar' }],
    ['a table', { channel: 'QR', tableCode: 'T1' }, { origin: 'T1', service: 'Mesa' }],
    ['a code without table', { channel: 'QR' }, { origin: 'QR mesa', service: 'Mesa' }],
    ['delivery', { diningMode: 'DELIVERY' }, { service: 'Delivery' }],
    ['the web, to eat here', { diningMode: 'DINE_IN' }, { service: undefined }],
    ['a minute ago', { createdAt: inMinutes(-1) }, { waiting: 'hace 1 min', stale: false }],
    ['15 minutes ago', { createdAt: inMinutes(-15) }, { stale: true }],
    [
      'long ago, for later',
      { createdAt: inMinutes(-60), scheduledAt: inMinutes(1) },
      { stale: false },
    ],
    ['long ago, accepted', { createdAt: inMinutes(-60), status: 'PREPARING' }, { stale: false }],
  ])('with %s', (_case, fields, shown) => {
    expect(rowOf(fields)).toMatchObject(shown);
  });

  // An expiry at this very moment counts as past. The server's own cancellation is known by its
  // reason, in capitals or not, and is shown as expired instead of cancelled. Once an order is
  // sold, the status of the sale is what shows.
  it.each<[string, Partial<OnlineOrder>, string, string, string]>([
    ['pending', {}, 'PENDING', 'Sin confirmar', colors.warning],
    ['out of time', { expiresAt: inMinutes(0) }, 'EXPIRED', 'Vencido', colors.textFaint],
    [
      'cancelled by the clock',
      { status: 'CANCELLED', rejectedReason: 'Order EXPIRED' },
      'EXPIRED',
      'Vencido',
      colors.textFaint,
    ],
    ['cancelled', { status: 'CANCELLED' }, 'CANCELLED', 'Cancelado', colors.danger],
    ['sold', { status: 'PREPARING', posOrderStatus: 'READY' }, 'READY', 'Listo', colors.accent],
  ])('%s', (_case, fields, statusKey, statusLabel, statusColor) => {
    expect(rowOf(fields)).toMatchObject({ statusKey, statusLabel, statusColor });
  });

  it('hands on the very function that accepts, so that rows stay as they are', () => {
    // Compared by identity: a wrapper made on each call would be a new prop each time, and
    // memoised rows would render again. A scheduled time that has passed doesn't stand in the way.
    expect(rowOf({ items: [item(false)], scheduledAt: inMinutes(-1) }).onAccept).toBe(onAccept);
  });

  // Each of these needs something other than a quick tap, or can't be accepted any more. One
  // product to check among several is enough to withhold the button.
  it.each<[string, Partial<OnlineOrder>]>([
    ['an accepted order', { status: 'PREPARING' }],
    ['one for later', { scheduledAt: inMinutes(1) }],
    ['one that ran out of time', { expiresAt: inMinutes(0) }],
    ['a product to check first', { items: [item(false), item(true)] }],
    ['a transfer to confirm', { paymentStatus: 'PENDING', paymentMethodId: 'transfer' }],
  ])('offers no acceptance of %s', (_case, fields) => {
    expect(rowOf(fields).onAccept).toBeUndefined();
  });

  it('says that it is to be paid first, and offers no acceptance then', () => {
    const actions = { canAccept: true, accepting: false, onAccept };
    const at = (fields: Partial<OnlineOrder>) => {
      // Worked out by the shared channel rule, so the test covers the rule and the row together.
      // Under PREPAY an unpaid QR order has to wait, while a kiosk order and a paid QR order
      // don't.
      const paidFirst = isToBePaidFirst(order(fields), { qrOrderFlow: 'PREPAY' });
      return onlineRowProps(order(fields), now, { ...actions, paidFirst });
    };
    expect(at({ channel: 'QR' })).toMatchObject({ isUnpaid: true, onAccept: undefined });
    for (const free of [{ channel: 'KIOSK' }, { channel: 'QR', paymentStatus: 'PAID' }] as const) {
      expect(at(free)).toMatchObject({ isUnpaid: false, onAccept });
    }
  });

  it('offers no acceptance to who may not accept', () => {
    expect(rowOf({}, false).onAccept).toBeUndefined();
  });
});

it('groups the orders by what they need, in the order in which they came', () => {
  // Both "expired" and "new" are pending, and sections are built without looking at the clock, so
  // they stay together. "shipped" is still under way although its sale is completed, whereas
  // "eaten" is closed by its delivered sale. A status that nobody knows lands among the closed
  // ones.
  const orders = [
    order({ id: 'shipped', status: 'SHIPPED', posOrderStatus: 'COMPLETED' }),
    order({ id: 'eaten', status: 'PREPARING', posOrderStatus: 'DELIVERED' }),
    order({ id: 'expired', expiresAt: inMinutes(-1) }),
    order({ id: 'cancelled', status: 'CANCELLED' }),
    order({ id: 'new' }),
    order({ id: 'paid', status: 'PAID' }),
    order({ id: 'unknown', status: 'LOST' as never }),
  ];
  const sections = buildOnlineOrderSections(orders).map(({ label, orders: own }) => [
    label,
    own.map(({ id }) => id),
  ]);
  expect(sections).toEqual([
    ['Requieren acción', ['expired', 'new']],
    ['En curso', ['shipped', 'paid']],
    ['Cerrados', ['eaten', 'cancelled', 'unknown']],
  ]);
  // Sections without orders are left out, so no orders means no headings.
  expect(buildOnlineOrderSections([])).toEqual([]);
});

// Web orders wait for a person unless the branch chose AUTO, and even then a pending payment, a
// later time or a time that can't be parsed holds them back. QR orders go through by default, but
// under PREPAY only once they are paid.
it.each<[boolean, Partial<OnlineOrder>, BranchSettings]>([
  [false, {}, {}],
  [true, {}, { onlineOrderConfirmMode: 'AUTO' }],
  [false, { paymentStatus: 'PENDING' }, { onlineOrderConfirmMode: 'AUTO' }],
  [false, { scheduledAt: inMinutes(1) }, { onlineOrderConfirmMode: 'AUTO' }],
  [false, { scheduledAt: 'mañana' }, { onlineOrderConfirmMode: 'AUTO' }],
  [true, { channel: 'QR' }, {}],
  [false, { channel: 'QR' }, { qrOrderFlow: 'PREPAY' }],
  [true, { channel: 'QR', paymentStatus: 'PAID' }, { qrOrderFlow: 'PREPAY' }],
  [false, { channel: 'KIOSK' }, { kioskConfirmMode: 'MANUAL_MANAGER' }],
])('accepts by itself: %s for %j under %j', (expected, fields, settings) => {
  expect(wouldAutoAccept(order(fields), settings, now)).toBe(expected);
});
