/*
 * Runs held-up orders through the real alerts sheet, queue and ticket records against a demo
 * business. Most cases go the same way: open renders the app, holdUp queues an order and marks it
 * undecided, the toast's action opens the sheet, and a press picks a way out. Results are read
 * from the store and from the toasts in "shown". Both are shared by all cases, so the hooks around
 * each one empty them.
 */
import '@/core/device/writeBehindStorage';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { found } from '#demo/engine/refusal';
import { openOrdersAt } from '#demo/flows/orderBook';
import { BRANCHES } from '#demo/seed/businesses';
import { productId } from '#demo/seed/catalog';
import { tableId } from '#demo/seed/floor';
import { SAMPLE_TILL } from '#demo/seed/tills';
import { PhoneFrame } from '#tests/PhoneFrame';
import { startTestShift } from '#tests/startTestShift';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { setPermissionEnforcement } from '@/core/permissions/grants';
import type { PosSession } from '@/domain/open-till/types';
import type { PrintedOrder } from '@/domain/orders/printedOrder';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { refreshOfflineSales } from '@/domain/sales/offline-queue/decisions/offlineSalesList';
import { setPaperRecord } from '@/domain/sales/offline-queue/kitchen/paperRecord';
import { KeyValueSyncStore } from '@/domain/sales/offline-queue/storage/keyValueSyncStore';
import {
  type Obstacle,
  type QueuedSale,
  UNDECIDED,
} from '@/domain/sales/offline-queue/storage/queuedSale';
import { enqueueOfflineOpenTab } from '@/domain/sales/offline-queue/storage/saleWrites';
import { setSyncStore } from '@/domain/sales/offline-queue/storage/syncStore';
import { CloseSession } from '@/features/till/closing/CloseSession';
import type { TicketState } from '@/printing/kitchen-tickets/TicketRecord';
import {
  changeTicket,
  dishesOnPaper,
  noteOnPaper,
  openTickets,
  oweTicket,
} from '@/printing/kitchen-tickets/ticketRecords';
import { AlertsSheetHost } from '../AlertsSheetHost';

/**
 * Needs its "mock" prefix: Jest lifts jest.mock above the other statements and lets its factory
 * refer only to outside variables named that way. It is read when the hook is called, by which
 * time it is set.
 */
const mockGoTo = jest.fn();
jest.mock('@/shell/section-navigation/useNavigateToSection', () => ({
  useNavigateToSection: () => mockGoTo,
}));

const store = new KeyValueSyncStore();
// The app and the tests have to use the same store, or what holdUp queues would not show on
// screen.
setSyncStore(store);

/**
 * Toasts by dedupe key, or by title where they have none. That is why the notice about held-up
 * orders is fetched as "held-up orders", but the one after a cancellation as "Pedido cancelado".
 */
const shown = new Map<string, AddToastOptions>();
setToastAdapter({
  add: (notice) => {
    const id = notice.dedupeKey ?? notice.title;
    shown.set(id, notice);
    return id;
  },
  dismiss: (id) => shown.delete(id),
});
const titles = () => [...shown.values()].map(({ title }) => title);

let shift: Awaited<ReturnType<typeof startTestShift>>;
beforeEach(async () => {
  shift = await startTestShift();
  shown.clear();
});
afterEach(async () => {
  // A change that returns null removes the sale. The refresh then lets the list on screen catch up
  // before the shift ends.
  for (const { id } of await store.all()) await store.change(id, () => null);
  await act(refreshOfflineSales);
  await shift.end();
});

/**
 * The item id "offline-0" is what the cases about paper report as printed; with another id the
 * order would not count as on paper.
 */
const TICKET = {
  createdAt: new Date().toISOString(),
  items: [{ id: 'offline-0', quantity: 2, lineTotal: '21800.00' }],
} as PrintedOrder;

/** As the queue leaves an order that only people can send on. */
async function holdUp(offlineId: string, table: string, obstacle: Obstacle, accountId?: string) {
  // Two portions at 10.900 make the 21.800 that the first case looks for. An account id also marks
  // the seat as taken; without one the table counts as free.
  await enqueueOfflineOpenTab(store, {
    offlineId,
    discount: null,
    shown: { lines: [{ name: 'Ceviche de reineta' }], table },
    seat: { isTaken: Boolean(accountId), accountIds: accountId ? [accountId] : [] },
    kitchenTicket: { dishes: TICKET, tableLabel: table },
    createDto: {
      sessionId: SAMPLE_TILL,
      locationId: BRANCHES.center,
      waiterId: 'ana',
      channel: 'POS',
      diningMode: 'DINE_IN',
      tableId: tableId(table),
      offlineId,
      items: [{ productId: productId('Ceviche de reineta'), quantity: 2, unitPrice: '10900.00' }],
    },
  });
  // Queued orders start out as ones to be sent, so the undecided state, its obstacle and its error
  // are laid over afterwards. The refresh brings them to the screen.
  await store.change(offlineId, (sale) => ({
    ...sale,
    ...UNDECIDED,
    error: 'Algo pasó',
    obstacle,
  }));
  await act(refreshOfflineSales);
}

const open = (more: React.ReactNode = null) =>
  render(
    <PhoneFrame>
      <AlertsSheetHost />
      {more}
    </PhoneFrame>,
    { wrapper: shift.wrapper },
  );

/**
 * Waits for the button, as sheets and their content appear some time after the press that opens
 * them.
 */
const press = async (name: string) => fireEvent.press(await screen.findByRole('button', { name }));

// The notice comes once per person, not per refresh: after clearing, a refresh stays silent, while
// handing over to the waiter names the order again. Choosing a bill of its own replaces the notice
// and leaves the order ready to send.
it('is named at once, to whoever signs in, and at the till’s closing, until somebody decides', async () => {
  const till = { id: SAMPLE_TILL, locationId: BRANCHES.center } as PosSession;
  open(<CloseSession session={till} onClose={() => {}} />);
  await holdUp('first', 'T3', 'account');
  await waitFor(() => expect(titles()).toEqual(['Mesa T3: no salió a la cocina']));
  expect(await screen.findByText('1 pedido(s) sin cobrar que no subieron')).toBeVisible();
  expect(screen.getByText('Mesa T3 · $21.800')).toBeVisible();

  shown.clear();
  await act(refreshOfflineSales);
  expect(titles()).toEqual([]);
  await act(() => shift.handOver('garzon@boldo.test'));
  await waitFor(() => expect(titles()).toEqual(['Mesa T3: no salió a la cocina']));

  act(() => shown.get('held-up orders')?.action?.onPress());
  await press('Cuenta aparte');
  await waitFor(() => expect(titles()).toContain('El pedido sale cuando vuelva la conexión'));
  expect(titles()).not.toContain('Mesa T3: no salió a la cocina');
  const [sale, ...others] = await store.all();
  expect(sale).toMatchObject({ retries: 0, order: { orderName: 'Mesa T3' } });
  // Its list would read "Mesa T3 · Mesa T3".
  expect([sale?.shown?.table, others]).toEqual([undefined, []]);
});

// The account is one the demo already has open at table 2. Choosing something else takes the order
// out of the queue, attaches that account to the cart and goes to the sales screen, where the new
// dish is entered.
it('makes room for what its guests choose instead, on their account', async () => {
  const account = found(openOrdersAt(shift.demo.state, tableId('2'))[0], 'the account');
  open();
  await holdUp('dish', '2', 'dish', account.id);
  await waitFor(() => expect(titles()).toHaveLength(1));
  act(() => shown.get('held-up orders')?.action?.onPress());
  await press('Pedir otra cosa');
  await waitFor(() => expect(mockGoTo).toHaveBeenCalledWith('/pos'));
  expect(useActiveOrderStore.getState().attachedOrder?.id).toBe(account.id);
  expect(await store.all()).toEqual([]);
  expect(titles()).toEqual([]);
});

// The new product takes over the quantity of 2, and the note tells the kitchen not to cook it.
it('is booked as another dish once its guests have eaten it, and nobody cooks that one', async () => {
  open();
  await holdUp('eaten', 'T3', 'dish');
  act(() => shown.get('held-up orders')?.action?.onPress());
  await press('Ya lo comieron');
  fireEvent.press(await screen.findByRole('button', { name: /^Cazuela de vacuno/ }));
  const items = [{ productId: productId('Cazuela de vacuno'), quantity: 2 }];
  await waitFor(async () =>
    expect(await store.all()).toMatchObject([
      { retries: 0, order: { items, notes: 'Ya se sirvió: no preparar' } },
    ]),
  );
});

it('says what the bill lacks where the kitchen has its ticket on paper', async () => {
  // Reads paper from the ticket records here, where other cases pass a fixed set. The ticket
  // carries the order's own id, which ties the two together.
  setPaperRecord(dishesOnPaper);
  await oweTicket({ id: 'on paper', orderId: null });
  await noteOnPaper('on paper', [{ id: 'offline-0' }]);
  open();
  await holdUp('on paper', 'T3', 'account');
  await waitFor(() => expect(titles()).toEqual(['Mesa T3: falta un pedido en la cuenta']));
  act(() => shown.get('held-up orders')?.action?.onPress());
  expect(await screen.findByText(/^La cocina tiene su comanda en papel/)).toBeVisible();
});

// Each row gives the guests' story, the obstacle, what else the queue knows, the button pressed
// and the outcome. Only the repeated order is cancelled without asking; for the other two somebody
// has to authorise it.
it.each<[string, Obstacle, Partial<QueuedSale>, string, 'cancelled' | 'asked']>([
  ['had it from a colleague', 'account', { isRepeated: true }, 'Cancelar pedido', 'cancelled'],
  ['have left', 'account', {}, 'Cancelar pedido', 'asked'],
  ['want something else', 'dish', {}, 'Pedir otra cosa', 'asked'],
])(
  'of what the kitchen has on paper, a waiter whose guests %s is %s',
  async (_case, obstacle, known, way, outcome) => {
    setPermissionEnforcement(true);
    setPaperRecord(async () => new Set(['offline-0']));
    await shift.handOver('garzon@boldo.test');
    open();
    await holdUp('served', 'T3', obstacle);
    await store.change('served', (sale) => ({ ...sale, ...known }));
    await act(refreshOfflineSales);
    act(() => shown.get('held-up orders')?.action?.onPress());
    await press(way);
    if (outcome === 'asked') expect(await screen.findByText(/^¿Quién autoriza\?/)).toBeVisible();
    else await waitFor(() => expect(titles()).toContain('Pedido cancelado'));
    // While the question is open the order must still be queued; once cancelled it is gone.
    expect(await store.all()).toHaveLength(outcome === 'asked' ? 1 : 0);
    setPaperRecord(async () => new Set());
    setPermissionEnforcement(false);
  },
);

// A ticket comes back in the state it had, so one that failed for lack of paper is still failed
// after the undo and not merely owed.
it.each<TicketState>([
  { is: 'owed' },
  { is: 'failed', problem: 'Sin papel', goesOnAs: { is: 'owed' } },
])('takes its ticket along when it is cancelled, and brings it back: $is', async (state) => {
  // Yields the state of this order's ticket alone, and an empty list when it is withdrawn.
  const unprinted = async () =>
    (await openTickets()).flatMap((ticket) => (ticket.id === 'cancelled' ? ticket.state : []));
  open();
  await holdUp('cancelled', 'T3', 'account');
  await oweTicket({ id: 'cancelled', orderId: null });
  await changeTicket('cancelled', (ticket) => ticket && { ...ticket, state });
  act(() => shown.get('held-up orders')?.action?.onPress());
  await press('Cancelar pedido');
  await waitFor(() => expect(titles()).toContain('Pedido cancelado'));
  expect(await unprinted()).toEqual([]);
  await act(async () => shown.get('Pedido cancelado')?.action?.onPress());
  await waitFor(async () => expect(await unprinted()).toEqual([state]));
});

it('is no longer offered to its table once others have lunch there', async () => {
  open();
  await holdUp('yesterday', 'T3', 'account');
  // A day back, set on both the sale and its ticket so that the two agree on when it was ordered.
  const createdAt = new Date(Date.now() - 24 * 3_600_000).toISOString();
  const dishes = { ...TICKET, createdAt };
  await store.change('yesterday', (sale) => ({
    ...sale,
    createdAt,
    kitchenTicket: { dishes, tableLabel: 'T3' },
  }));
  await act(refreshOfflineSales);
  act(() => shown.get('held-up orders')?.action?.onPress());
  expect(await screen.findByRole('button', { name: /^Se sirvió/ })).toBeVisible();
  expect(screen.getByText(/^Es del .* y no llegó a salir de este equipo$/)).toBeVisible();
  expect(screen.queryByRole('button', { name: 'Dejarlo en la mesa T3' }) === null).toBe(true);
});

it('asks once where guests sit who have ordered twice, and again for those who were there before', async () => {
  open();
  await holdUp('starters', '2', 'account', 'their account');
  await holdUp('main course', '2', 'account', 'their account');
  await holdUp('earlier guests', '2', 'account', 'their account');
  // All three orders share table and account, so only this hour sets the earlier guests apart.
  const createdAt = new Date(Date.now() - 3_600_000).toISOString();
  await store.change('earlier guests', (sale) => ({ ...sale, createdAt }));
  await act(refreshOfflineSales);
  act(() => shown.get('held-up orders')?.action?.onPress());
  const [first] = await screen.findAllByRole('button', { name: 'Dejarlo en la mesa 2' });
  if (first) fireEvent.press(first);
  // Zero retries mark an order as released for sending. Sorting makes the comparison independent
  // of the store's order.
  const sentOn = async () =>
    (await store.all()).flatMap(({ id, retries }) => (retries === 0 ? id : [])).sort();
  // One press releases both recent orders, while the earlier one goes on waiting for its own
  // answer.
  await waitFor(async () => expect(await sentOn()).toEqual(['main course', 'starters']));
});
