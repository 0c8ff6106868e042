/*
 * Renders the note on unpaid accounts under the same name, for an order and for the cart, over a
 * demo shift whose orders the tests create and change directly. Sales that wait on the device are
 * put into the sync store instead, and reach the note through the list of offline sales. Expected
 * order numbers and balances are taken from the very objects the demo holds.
 */
import { act, render, screen, waitFor } from '@testing-library/react-native';
import { balanceOf } from '#demo/flows/pricing';
import type { Order } from '#demo/records/sales';
import { BRANCHES } from '#demo/seed/businesses';
import { productId } from '#demo/seed/catalog';
import { tableId } from '#demo/seed/floor';
import { memberId } from '#demo/seed/people';
import { orderAt } from '#demo/seed/staff';
import { SAMPLE_TILL } from '#demo/seed/tills';
import { payAsColleague } from '#tests/payAsColleague';
import { startTestShift } from '#tests/startTestShift';
import { queryClient } from '@/core/cache/queryClient';
import { formatCLP } from '@/core/money/money';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import type { CreatePosOrderDto } from '@/domain/orders/types';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { refreshOfflineSales } from '@/domain/sales/offline-queue/decisions/offlineSalesList';
import { KeyValueSyncStore } from '@/domain/sales/offline-queue/storage/keyValueSyncStore';
import { enqueueOfflineOpenTab } from '@/domain/sales/offline-queue/storage/saleWrites';
import { getSyncStore, setSyncStore } from '@/domain/sales/offline-queue/storage/syncStore';
import { appState } from '@/platform/appState';
import { CartNameDebtNote, NameDebtNote } from './NameDebtNote';

// What waits on the device is looked at only when something happens.
jest.spyOn(appState, 'isActive').mockReturnValue(false);

let shift: Awaited<ReturnType<typeof startTestShift>>;
beforeEach(async () => {
  shift = await startTestShift();
  setSyncStore(new KeyValueSyncStore());
});
// The list of offline sales is read again once the store is empty, or a sale of one test would
// still be named in the next.
afterEach(async () => {
  for (const { id } of await getSyncStore().all()) await getSyncStore().change(id, () => null);
  await refreshOfflineSales();
  await shift.end();
});

/** At no table, unless told otherwise. */
function account(orderName: string, more: Partial<Order> = {}): Order {
  // Changes the demo's own order instead of a copy, so that a later `bar.status = …` is what the
  // next request reads.
  return Object.assign(orderAt(shift.demo, null, [['Ave palta', 1]]), { orderName, ...more });
}

const sumOf = (...orders: Order[]) =>
  formatCLP(orders.reduce((sum, order) => sum + balanceOf(order).toNumber(), 0));

/**
 * Waits until no query is running. Otherwise the tests that expect no note would pass merely
 * because nothing had been read yet.
 */
async function showFor({ id }: Order) {
  const order = await fetchOrderById(id);
  render(<NameDebtNote orders={[order]} />, { wrapper: shift.wrapper });
  await waitFor(() => expect(queryClient.isFetching()).toBe(0));
}

it('names what a guest owes under the same name, until it is paid', async () => {
  // Case, full stop and hyphen make no difference between these three names, and neither does the
  // table. The note uses the spelling of the order it is shown for.
  const own = account('Hab. 12', { tableId: tableId('5') });
  const bar = account('hab 12');
  const served = account('HAB-12', { status: 'DELIVERED', tableId: tableId('3') });
  await showFor(own);
  const both = `#${bar.orderNumber}, #${served.orderNumber}, ${sumOf(bar, served)} en total`;
  expect(screen.getByText(`Hab. 12 tiene otras 2 cuentas sin pagar: ${both}`)).toBeVisible();
  payAsColleague(bar, 'Débito', balanceOf(bar).toNumber());
  bar.status = 'COMPLETED';
  // The colleague's payment didn't pass through this client, whose cache would otherwise keep
  // naming the bar's order.
  await act(() => queryClient.invalidateQueries());
  const rest = `otra cuenta sin pagar: #${served.orderNumber}, ${sumOf(served)}`;
  expect(screen.getByText(`Hab. 12 tiene ${rest}`)).toBeVisible();
});

it('also for a cart under that name, whose own order is none of them', async () => {
  const owed = account('Bea');
  const own = account('bea', { offlineId: 'cart' });
  const cart = useActiveOrderStore.getState();
  cart.setOrderName(' bea');
  // Ties the cart to the order already made from it. Without this, "bea" would have two other
  // accounts instead of one.
  useActiveOrderStore.setState({ committedOfflineId: own.offlineId });
  render(<CartNameDebtNote />, { wrapper: shift.wrapper });
  const text = `bea tiene otra cuenta sin pagar: #${owed.orderNumber}, ${sumOf(owed)}`;
  expect(await screen.findByText(text)).toBeVisible();
  act(() => cart.clearOrder());
  expect(screen.queryByText(text)).toBeNull();
});

it('names what waits on this device, and once only when it has arrived', async () => {
  const dish = { productId: productId('Ave palta'), unitPrice: '5900.00', quantity: 2 };
  const createDto: CreatePosOrderDto = {
    sessionId: SAMPLE_TILL,
    waiterId: memberId('caja@boldo.test'),
    channel: 'POS',
    diningMode: 'DINE_IN',
    orderName: 'bea',
    offlineId: 'tab',
    items: [dish],
  };
  // Two entries of the same content under different ids: each is 2 × 5.900 = 11.800, which makes
  // the 23.600 of the note.
  for (const offlineId of ['tab', 'round']) {
    await enqueueOfflineOpenTab(getSyncStore(), { createDto, offlineId, discount: null });
  }
  await refreshOfflineSales();
  await showFor(account('Bea'));
  const note = 'otras 2 cuentas sin pagar: 2 guardadas sin conexión, $23.600 en total';
  expect(screen.getByText(`Bea tiene ${note}`)).toBeVisible();
  // Bears the offlineId of an entry that still waits in the store. Both are the same sale, so it
  // is named once, by its order number.
  const sent = account('bea', { offlineId: 'tab' });
  // It has joined that one.
  await getSyncStore().change('round', () => null);
  await act(() => queryClient.invalidateQueries());
  const arrived = `Bea tiene otra cuenta sin pagar: #${sent.orderNumber}, ${sumOf(sent)}`;
  expect(await screen.findByText(arrived)).toBeVisible();
});

// Each account here differs from a match in one respect: a longer name, no name, a joined table,
// another branch, or a status, mode or channel that the note leaves out.
it('names nothing that is of others, or that people hear of elsewhere', async () => {
  const own = account('Juan', { tableId: tableId('5') });
  account('Juan P.');
  account('');
  // Joined to its own.
  const next = shift.demo.state.tables.get(tableId('3'));
  if (next) next.mergedIntoTableId = tableId('5');
  account('Juan', { tableId: tableId('3') });
  account('Juan', { locationId: BRANCHES.beach });
  account('Juan', { status: 'AWAITING_PICKUP' });
  account('Juan', { diningMode: 'DELIVERY', status: 'READY' });
  account('Juan', { channel: 'ONLINE' });
  // Comes after all the others are made, so that the first reading already includes them.
  await showFor(own);
  expect(screen.queryByText(/Juan/) === null).toBe(true);
});

it("takes the mark of a payment for nobody's name", async () => {
  const paid = account('Ya pagó $7.900');
  // A second account with the same text, which would be named if the mark counted as a name.
  account('Ya pagó $7.900');
  await showFor(paid);
  // The same mark without accent, currency sign and separator, as somebody might type it. It must
  // be recognised in the cart, too.
  act(() => useActiveOrderStore.getState().setOrderName('ya pago 7900'));
  render(<CartNameDebtNote />, { wrapper: shift.wrapper });
  expect(screen.queryByText(/sin pagar/) === null).toBe(true);
});
