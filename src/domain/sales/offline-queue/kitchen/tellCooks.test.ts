/*
 * Sells one dish into the offline queue, moves the clock on, and runs a single upload pass against
 * a fake server. That server records only the notes it accepts, so each case compares what reaches
 * the cooks after any refusal and shorter retry.
 */
import '@/core/device/writeBehindStorage';
import { ApiError } from '@/core/api/apiError';
import { flushSyncQueue } from '../sending/flushSyncQueue';
import { KeyValueSyncStore } from '../storage/keyValueSyncStore';
import type { KitchenTicket } from '../storage/queuedSale';
import { enqueueOfflineOpenTab } from '../storage/saleWrites';

const MINUTE = 60_000;
const SOLD_AT = Date.parse('2026-12-25T13:00:00-03:00');
const NOTE = 'Sin sal';

afterEach(() => jest.useRealTimers());

/** Answers the note with which the dish reaches the kitchen. */
async function sellOffline(minutes: number, { longestNote = 500, ...account }) {
  // These two stay real, since faked ones would run only when the test advances them.
  jest.useFakeTimers({
    now: SOLD_AT,
    doNotFake: ['nextTick', 'setImmediate'],
  });
  const store = new KeyValueSyncStore();
  const dishes = { createdAt: new Date().toISOString(), items: [{ id: 'offline-0' }] };
  await enqueueOfflineOpenTab(store, {
    createDto: {
      sessionId: 'till',
      waiterId: 'ana',
      channel: 'POS',
      diningMode: 'DINE_IN',
      offlineId: `tab ${minutes}`,
      ...account,
      items: [{ productId: 'soup', quantity: 1, unitPrice: '8900.00', notes: NOTE }],
    },
    offlineId: `tab ${minutes}`,
    discount: null,
    kitchenTicket: { dishes, tableLabel: null } as unknown as KitchenTicket,
  });
  // The ticket keeps the earlier time, so this gap is what makes the sale late.
  jest.setSystemTime(Date.now() + minutes * MINUTE);
  const notes: unknown[] = [];
  const request = async (_path: string, method: string, body?: unknown) => {
    if (method === 'GET') return { items: [] };
    const [item] = (body as { items: { notes: string }[] }).items;
    // The late mark and note have 37 characters, over the limit of 30, while "Alergia al maní ·
    // Sin sal" has 25 and passes.
    if ((item?.notes.length ?? 0) > longestNote) throw new ApiError(400);
    notes.push(item?.notes);
    return { id: 'order' };
  };
  await flushSyncQueue({ store, request, getTenantId: () => 'boldo' });
  // A refusal doesn't make the pass throw; it would leave the sale here.
  expect(await store.all()).toEqual([]);
  return notes;
}

it.each([
  ['at once', 0, {}, NOTE],
  ['after 25 minutes', 25, {}, `Vendido sin conexión: 13:00 · ${NOTE}`],
  ['where notes must be short', 25, { longestNote: 30 }, NOTE],
  [
    'with what was said of its order, for an account',
    25,
    { longestNote: 30, joinExisting: true, notes: 'Alergia al maní' },
    `Alergia al maní · ${NOTE}`,
  ],
])(
  'a dish that was sold without network reaches the cooks %s',
  async (_when, minutes, service, note) => {
    expect(await sellOffline(minutes, service)).toEqual([note]);
  },
);
