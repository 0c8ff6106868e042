/*
 * Checks how online orders and open sales are sorted into the inbox, how ages read, and how the
 * sales of a state are asked for. Small builders fill in only the fields that the rules look at,
 * and times are counted back from a fixed moment, so results don't depend on the clock.
 */
import type { OnlineOrder } from '@/domain/orders/online/types';
import type { PosOrder } from '@/domain/orders/types';
import { inboxStateQuery } from './inboxFilters';
import { buildOrdersInbox, type InboxChannel, inboxSummary } from './ordersInbox';
import { waitingLabel } from './waitingLabel';

const now = Date.parse('2027-03-10T15:00:00Z');
const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
const ago = (milliseconds: number) => new Date(now - milliseconds).toISOString();

/**
 * By default an order that waits to be accepted; the fields given override this.
 */
const online = (id: string, fields: Partial<OnlineOrder> = {}) =>
  ({
    id,
    status: 'PENDING',
    channel: 'ONLINE',
    convertedToPosOrderId: null,
    createdAt: ago(MINUTE),
    ...fields,
  }) as OnlineOrder;

const sale = (id: string, fields: Partial<PosOrder> = {}) =>
  ({ id, channel: 'POS', createdAt: ago(MINUTE), ...fields }) as PosOrder;

const idsOf = (orders: readonly { id: string }[]) => orders.map(({ id }) => id).join(' ');

describe('the inbox', () => {
  const inboxOf = (channel: InboxChannel) =>
    buildOrdersInbox({
      now,
      channel,
      online: [
        online('web', { createdAt: ago(3 * MINUTE) }),
        online('kiosk', { channel: 'KIOSK', createdAt: ago(2 * MINUTE) }),
        online('accepted', { channel: 'QR', shortCode: 'A1', convertedToPosOrderId: 'from-table' }),
        online('codeless', { channel: 'QR', convertedToPosOrderId: 'codeless-sale' }),
        online('cancelled', { status: 'CANCELLED' }),
      ],
      open: [
        sale('old', { createdAt: ago(12 * HOUR) }),
        sale('nearly-old', { createdAt: ago(12 * HOUR - 1) }),
        sale('from-table'),
        sale('codeless-sale', { createdAt: ago(2 * MINUTE) }),
        sale('undated', { createdAt: '?' }),
        sale('no-channel', { channel: null, createdAt: ago(HOUR) }),
      ],
    });

  // After the channel come the ids to accept, the active ones and the forgotten ones, newest
  // first. Exactly twelve hours is forgotten, one millisecond less is not. 'undated' counts as
  // time zero when sorting, so it comes last, yet it stays active. 'from-table' belongs to QR
  // although its sale says POS, because its online order lends it the channel.
  it.each<[InboxChannel, string, string, string]>([
    ['ALL', 'kiosk web', 'from-table codeless-sale no-channel nearly-old undated', 'old'],
    ['QR', '', 'from-table codeless-sale', ''],
    ['POS', '', 'nearly-old undated', 'old'],
    ['KIOSK', 'kiosk', '', ''],
  ])('shows of %s what belongs to it, and counts every channel', (channel, ...lists) => {
    const { toAccept, active, forgotten, counts } = inboxOf(channel);
    expect([toAccept, active, forgotten].map(idsOf)).toEqual(lists);
    // The same for each chosen channel. The 8 are 2 orders to accept and 6 open sales; the
    // channels add up to 7, as 'no-channel' counts in the total alone.
    expect(counts).toEqual({ ALL: 8, POS: 3, ONLINE: 1, QR: 2, KIOSK: 1 });
  });

  it('lends the code of an accepted order to its sale', () => {
    // 'codeless-sale' is missing here: its order lends a channel but has no code.
    expect([...inboxOf('ALL').codeBySale]).toEqual([['from-table', 'A1']]);
  });

  it('says in one line what there is to do', () => {
    // The 6 are five active sales and the forgotten one.
    expect(inboxSummary(inboxOf('ALL'))).toBe('2 por aceptar · 6 en curso');
    expect(inboxSummary(inboxOf('POS'))).toBe('3 en curso');
    expect(inboxSummary(inboxOf('POS'), true)).toBe('3 o más en curso');
    const empty = buildOrdersInbox({ online: [], open: [], now, channel: 'ALL' });
    expect(inboxSummary(empty)).toBe('Nada pendiente');
  });
});

// Both sides of each limit. A negative age, from an order dated slightly ahead of this clock,
// reads as just arrived.
it.each([
  [-HOUR, 'recién'],
  [MINUTE - 1, 'recién'],
  [MINUTE, 'hace 1 min'],
  [HOUR - 1, 'hace 59 min'],
  [HOUR, 'hace 1 h'],
  [24 * HOUR - 1, 'hace 23 h'],
  [24 * HOUR, 'ayer'],
  [48 * HOUR - 1, 'ayer'],
  [48 * HOUR, 'hace 2 días'],
])('an order of %d ms reads "%s"', (age, label) => {
  expect(waitingLabel(ago(age), now)).toBe(label);
});

it('asks for open sales while orders wait to be accepted', () => {
  expect(inboxStateQuery('APPROVAL')).toEqual({ open: 'true' });
  expect(inboxStateQuery('READY')).toEqual({ status: 'READY' });
});
