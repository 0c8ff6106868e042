/*
 * Tests what happens when a guest's name already has an open account: the notice about it, how
 * that notice keeps up with payments, sending and cancelling, and the attempt to join. The tests
 * drive the sheet's hook against the demo data, cut and restore the network with `setLine`, and
 * read the result from the cart, the queue and `toasts`. That list is emptied before each test.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { balanceOf } from '#demo/flows/pricing';
import { tableId } from '#demo/seed/floor';
import {
  addLine,
  cart,
  newOrders,
  queued,
  sendQueued,
  setLine,
  shift,
  switches,
} from '#tests/checkoutShift';
import { payAsColleague } from '#tests/payAsColleague';
import { queryClient } from '@/core/cache/queryClient';
import { formatCLP } from '@/core/money/money';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import { usePosCheckout } from '@/domain/sales/checkout/usePosCheckout';
import {
  discardOfflineSale,
  getOfflineSales,
  refreshOfflineSales,
} from '@/domain/sales/offline-queue/decisions/offlineSalesList';
import { flushOffline } from '@/domain/sales/offline-queue/sending/offlineQueue';
import { tellOfNamesakes } from './namesakes';
import { useSaveOrder } from './useSaveOrder';

const onDone = jest.fn();
const onClose = jest.fn();
let toasts: AddToastOptions[];

beforeEach(() => {
  jest.clearAllMocks();
  toasts = [];
  // `push` answers the new length, which serves as the id: the first toast is "1", the second "2".
  setToastAdapter({ add: (toast) => String(toasts.push(toast)) });
});

function useSheet() {
  const checkout = usePosCheckout();
  return useSaveOrder({ checkout, settings: undefined, onPickup: onDone, onDone, onClose });
}

const openSheet = () => renderHook(useSheet, { wrapper: shift.wrapper }).result;

/**
 * Adds a line only to an empty cart, so naming an order again doesn't double its dishes.
 */
function order(name: string) {
  if (cart().items.length === 0) addLine('Espresso', '1990.00');
  act(() => cart().setOrderName(name));
}

it('whoever saves two accounts of one name during an outage hears of the other', async () => {
  const sheet = openSheet();
  setLine(false);
  order('Bea');
  await act(() => sheet.current.saveTab());
  expect(toasts).toEqual([]);
  // The list of offline sales is read again here, so that the next save can find the first account
  // in it.
  await act(refreshOfflineSales);
  // Another case and a trailing space: the names still have to match, and the notice shows the
  // first account's spelling.
  order('bea ');
  await act(() => sheet.current.saveTab());
  expect(onDone).toHaveBeenCalledTimes(2);
  expect(toasts).toMatchObject([
    {
      title: 'Bea tiene otra cuenta sin pagar',
      description: expect.stringContaining('$15.800 en una guardada sin conexión'),
    },
  ]);
});

/** Answers whether the last notice is still there. */
function showToasts() {
  let dismissed = '';
  // Only the latest toast can be in sight. After three of them just "3" passes, and it stops
  // passing once it is dismissed or a fourth is added.
  const isShown = (id: string) => id === String(toasts.length) && id !== dismissed;
  setToastAdapter({
    add: (toast) => String(toasts.push(toast)),
    dismiss: (id) => {
      dismissed = id;
    },
    isShown,
  });
  return () => isShown(String(toasts.length));
}

it('the notice of another account follows what that one owes, and goes once it is paid', async () => {
  const sheet = openSheet();
  order('Ana');
  await act(() => sheet.current.saveTab());
  const [account] = newOrders();
  if (!account) throw new Error('It was not saved.');
  // The adapter has to answer `isShown` before the notice is raised, because a notice that isn't
  // in sight is no longer followed.
  const isShown = showToasts();
  tellOfNamesakes([await fetchOrderById(account.id)], []);
  // The payment happens on the service's side. The app learns of it only through the invalidation
  // that follows.
  payAsColleague(account, 'Débito', 5000);
  await queryClient.invalidateQueries();
  const rest = `Debe ${formatCLP(balanceOf(account).toNumber())} en`;
  await waitFor(() => expect(toasts.at(-1)?.description).toContain(rest));
  expect(isShown()).toBe(true);
  // With nothing left to pay, no account remains to be told of, so the notice is dismissed instead
  // of raised anew.
  payAsColleague(account, 'Débito', balanceOf(account).toNumber());
  await queryClient.invalidateQueries();
  await waitFor(() => expect(isShown()).toBe(false));
});

/** Saves accounts of one name during an outage, and answers whether the notice of the first ones is still there. */
async function saveNamesakes(...tables: (string | null)[]) {
  const sheet = openSheet();
  // Lets the running queries finish before the network goes, so that none of them is cut off
  // halfway.
  await waitFor(() => expect(queryClient.isFetching()).toBe(0));
  setLine(false);
  const isShown = showToasts();
  // Each round saves one account and reads the list again, as the next one looks for its namesakes
  // there. A null code passes through as no table.
  for (const code of tables) {
    order('Bea');
    act(() => cart().setTable(code && tableId(code), code));
    await act(() => sheet.current.saveTab());
    await act(refreshOfflineSales);
  }
  return isShown;
}

it('the notice of an account that was saved without a network follows it to the service', async () => {
  const isShown = await saveNamesakes(null, null);
  expect(toasts).toMatchObject([{ description: expect.stringContaining('una guardada sin') }]);
  // Refused with 403, the sales don't become orders. The notice has to outlast that, although the
  // network is back.
  switches().add({ method: 'POST', path: 'pos-orders', times: 99, answer: { status: 403 } });
  setLine(true);
  await act(flushOffline);
  await act(() => queryClient.invalidateQueries());
  expect(isShown()).toBe(true);
  switches().clear();
  await act(sendQueued);
  await act(refreshOfflineSales);
  const [first] = newOrders();
  if (!first) throw new Error('It was not sent.');
  // Once sent, the same account is told by its order number and no longer as one saved offline.
  await waitFor(() => expect(toasts.at(-1)?.description).toContain(`en la #${first.orderNumber}.`));
  // However often the notice was raised, it spoke of one account. Counting that one both as sent
  // and as waiting would have made the title say two.
  expect(new Set(toasts.map(({ title }) => title))).toEqual(
    new Set(['Bea tiene otra cuenta sin pagar']),
  );
  payAsColleague(first, 'Débito', balanceOf(first).toNumber());
  await act(() => queryClient.invalidateQueries());
  await waitFor(() => expect(isShown()).toBe(false));
});

it('what joins an account on its way is told in the sum of that one alone', async () => {
  shift.demo.settings.joinsOpenOrders = true;
  // The first two share table 3 and raise no notice. The third has no table, and its notice counts
  // both of them.
  await saveNamesakes('3', '3', null);
  expect(toasts).toMatchObject([{ title: 'Bea tiene otras 2 cuentas sin pagar' }]);
  await act(sendQueued);
  await act(() => queryClient.invalidateQueries());
  const [account] = newOrders();
  if (!account) throw new Error('It was not sent.');
  const sum = formatCLP(balanceOf(account).toNumber());
  const told = {
    description: expect.stringContaining(`Debe ${sum} en la #${account.orderNumber}.`),
  };
  // Sent, the two at table 3 have become one order. Exactly one further notice may follow, with
  // the sum of that order.
  await waitFor(() => expect(toasts.slice(1)).toMatchObject([told]));
});

it('the notice of an account that people cancel on this device goes', async () => {
  const isShown = await saveNamesakes(null, null);
  const [first] = getOfflineSales().slice(-1);
  if (!first) throw new Error('It was not saved.');
  // The refusal keeps the queue from turning the sale into an order, so discarding it is what
  // makes the notice go.
  switches().add({ method: 'POST', path: 'pos-orders', times: 99, answer: { status: 403 } });
  setLine(true);
  await act(() => discardOfflineSale(first));
  await waitFor(() => expect(isShown()).toBe(false));
});

it('what an account cannot take for want of a network is saved as another one', async () => {
  const sheet = openSheet();
  order('Pancho');
  await act(() => sheet.current.saveTab());
  order('Pancho');
  act(() => cart().updateNotes('sin azúcar'));
  // The save is repeated until the sheet asks about the first account. The single new order
  // counted at the end shows that none of these presses saved another.
  await waitFor(async () => {
    await act(() => sheet.current.saveTab());
    expect(sheet.current.namesakes).toHaveLength(1);
  });
  const [account] = sheet.current.namesakes;
  if (!account) throw new Error('Nobody was asked.');
  // The network goes between the question and the answer. A round for an account without a table
  // can't wait on the device, so the cart has to come back unattached, with its note and its line.
  setLine(false);
  await act(() => sheet.current.joinAccount(account));
  expect(cart()).toMatchObject({ attachedOrder: null, notes: 'sin azúcar', items: [{}] });
  expect(onClose).not.toHaveBeenCalled();
  await act(() => sheet.current.saveTab());
  // The order now waits in the queue as an account of its own, while the service still has just
  // the first one.
  expect(await queued()).toHaveLength(1);
  expect(newOrders()).toHaveLength(1);
});
