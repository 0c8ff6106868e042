import '@/core/device/writeBehindStorage';
import { act, cleanup, renderHook, waitFor } from '@testing-library/react-native';
import { useEffect } from 'react';
import { amountPaid, totalsOf } from '#demo/flows/pricing';
import { BRANCHES } from '#demo/seed/businesses';
import { paymentMethodId, productId } from '#demo/seed/catalog';
import { SAMPLE_TILL } from '#demo/seed/tills';
import { getPersistStorage } from '@/core/device/persistStorage';
import { tokenStore } from '@/core/session/tokenStore';
import { useSessionStore } from '@/domain/open-till/sessionStore';
import type { PosSession } from '@/domain/open-till/types';
import { wishesOf } from '@/domain/orders/dishWishes';
import type { DraftItem } from '@/domain/orders/types';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { checkoutStore } from '@/domain/sales/checkout/on-screen/checkoutStore';
import type { CheckoutCallbacks } from '@/domain/sales/checkout/on-screen/finishSale';
import { useSentCarts } from '@/domain/sales/checkout/sale-record/sentCarts';
import { usePosCheckout } from '@/domain/sales/checkout/usePosCheckout';
import { flushOffline, startOfflineQueue } from '@/domain/sales/offline-queue/sending/offlineQueue';
import { getSyncStore } from '@/domain/sales/offline-queue/storage/syncStore';
import { cashDue } from '@/domain/sales/payments/cashReceived';
import { useExactCash } from '@/domain/sales/payments/exactCash';
import { useChargeTotals } from '@/features/checkout/charge/useChargeTotals';
import { NO_PROMOTION } from '@/features/checkout/charge/usePromotionPreview';
import { keyValueStore } from '@/platform/keyValueStore';
import type { NetworkState } from '@/platform/network/types';
import { startTestShift } from './startTestShift';

const mockLine: { report: (state: NetworkState) => void } = { report: () => {} };
jest.mock('@/platform/network', () => ({
  network: {
    getState: () => ({ isConnected: true, isInternetReachable: null }),
    subscribe(listener: (state: NetworkState) => void) {
      mockLine.report = listener;
      return () => {};
    },
  },
}));
jest.mock('@/platform/audio', () => ({ audio: { createPlayer: () => null } }));

/*
 * A till of the stand-in service with two sandwiches in its cart, and a checkout without screens. Tests
 * import it before anything of the app.
 */

// Refusals are written there, too.
jest.spyOn(console, 'error').mockImplementation();
/** The queue waits for a stored sign-in. */
export const storedToken = jest.spyOn(tokenStore, 'getAccessToken').mockReturnValue('signed in');

export let shift: Awaited<ReturnType<typeof startTestShift>>;
let ordersBefore: number;

export async function startCheckoutShift(email?: string) {
  shift = await startTestShift(email);
  setLine(true);
  ordersBefore = shift.demo.state.orders.size;
  openTill(SAMPLE_TILL, BRANCHES.center);
  cart().clearOrder();
  addLine('Barros Luco', '7900.00', 2);
}

export async function endCheckoutShift() {
  for (const { id } of await queued()) await getSyncStore().change(id, () => null);
  await shift.end();
}

/** For one more case of a test that has many. */
export async function restartCheckoutShift(email?: string) {
  cleanup();
  await endCheckoutShift();
  await startCheckoutShift(email);
}

beforeAll(startOfflineQueue);
beforeEach(() => startCheckoutShift());
afterEach(endCheckoutShift);

export const openTill = (id: string, locationId: string) =>
  useSessionStore.getState().setActiveSession({ id, locationId } as PosSession);

export const setLine = (isUp: boolean) => {
  shift.demo.switches.setOffline(!isUp);
  mockLine.report({ isConnected: isUp, isInternetReachable: null });
};

export const switches = () => shift.demo.switches;
export const cart = () => useActiveOrderStore.getState();

export function addLine(
  name: string,
  unitPrice: string,
  quantity = 1,
  isOpenPrice = false,
  more: Partial<DraftItem> = {},
) {
  const line = {
    productId: productId(name),
    variantId: null,
    name,
    quantity,
    unitPrice,
    options: [],
    ...wishesOf({ notes: 'sin sal' }),
    modifierFreeQuota: {},
    ...(isOpenPrice && { isOpenPrice }),
    ...more,
  };
  act(() => cart().addItem(line));
}

/** The device hears of it later. */
export function setPrice(name: string, price: string) {
  for (const variant of shift.demo.state.variants.values()) {
    if (variant.productId === productId(name)) variant.price = price;
  }
}

/** Unless a test says otherwise, people hand over what is due, whoever has changed that. */
const WHATEVER = 'whatever is asked for';

/** What the checkout has said stays. */
const setAmountReceived = (digits: string, exactFor = '') =>
  checkoutStore.setState({ amountReceived: digits, exactFor });

/** Charges what its sheet shows before it has heard of promotions and coupons. */
function useShownCheckout(callbacks: CheckoutCallbacks) {
  const checkout = usePosCheckout(callbacks);
  const totals = useChargeTotals(checkout, NO_PROMOTION);
  const { checkout: charge, isCashMethod, amountReceived } = checkout;
  const { grandTotal: total } = totals.breakdown;
  useEffect(() => {
    if (!isCashMethod || amountReceived || total === 0) return;
    setAmountReceived(String(cashDue(total)), WHATEVER);
  }, [isCashMethod, amountReceived, total]);
  useExactCash({ ...checkout, setAmountReceived }, total, WHATEVER);
  return { ...checkout, totals, charge, checkout: () => charge(totals.shown) };
}

export async function openCheckout(method = 'Débito', callbacks = {}) {
  const { result } = renderHook(() => useShownCheckout(callbacks), { wrapper: shift.wrapper });
  await waitFor(() => expect(result.current.methods).not.toEqual([]));
  act(() => result.current.selectMethod(paymentMethodId(method)));
  return result;
}
export type OpenCheckout = Awaited<ReturnType<typeof openCheckout>>;

/** Saves the cart as an account. What is picked from here on is a round for it. */
export async function beginRound(checkout: OpenCheckout) {
  await act(() => checkout.current.openTab());
  const [account] = newOrders();
  if (!account) throw new Error('No account was opened.');
  cart().attachToOrder(account);
  return account;
}

type Kill = { method?: string; path: string; lose: 'request' | 'answer'; after?: number };

const CART_RECORDS = ['kova-active-order', 'kova-sent-carts'];

/**
 * Kills the app over a request, `after` so many of its kind, and starts it again with what the device
 * had at that moment. Answers whether there was such a request.
 */
export async function killOver({ after = 0, ...fault }: Kill, work: () => Promise<unknown>) {
  let onDevice: ReturnType<typeof keyValueStore.multiGet> | null = null;
  let calls = 0;
  const sales = new Set((await queued()).map(({ id }) => id));
  switches().add({
    ...fault,
    when() {
      if (calls++ !== after) return false;
      onDevice = keyValueStore.multiGet(CART_RECORDS);
      shift.demo.switches.setOffline(true);
      return true;
    },
  });
  await act(work);
  // What it did after its death, and still does.
  for (const { id } of await queued()) {
    if (!sales.has(id)) await getSyncStore().change(id, () => null);
  }
  await flushOffline();
  switches().clear();
  await flushOffline();
  await restart(await onDevice);
  return onDevice !== null;
}

/** The app dies over a charge: the cart comes back with a payment that nobody has heard of. */
export async function crashOver(
  fault: Kill,
  checkout: OpenCheckout,
  { method = 'Débito', callbacks = {} } = {},
) {
  await killOver(fault, checkout.current.checkout);
  return openCheckout(method, callbacks);
}

async function restart(onDevice: Awaited<ReturnType<typeof keyValueStore.multiGet>> | null) {
  cleanup();
  const storage = getPersistStorage('local');
  await storage.writeNow();
  const texts = onDevice ?? (await keyValueStore.multiGet(CART_RECORDS));
  useActiveOrderStore.setState(useActiveOrderStore.getInitialState());
  useSentCarts.setState(useSentCarts.getInitialState());
  await storage.writeNow();
  for (const [key, text] of texts) {
    if (text === null) await keyValueStore.removeItem(key);
    else await keyValueStore.setItem(key, text);
  }
  await useActiveOrderStore.persist.rehydrate();
  await useSentCarts.persist.rehydrate();
}

export const queued = () => getSyncStore().all();

export async function sendQueued() {
  setLine(true);
  await flushOffline();
  expect(await queued()).toEqual([]);
}

export const newOrders = () => [...shift.demo.state.orders.values()].slice(ordersBefore);

/** What the server has of the sales of this test: each order with what was paid for it. */
export const sold = () =>
  newOrders().map((order) => ({
    status: order.status,
    total: totalsOf(order).total,
    paid: amountPaid(order).toFixed(2),
    payments: order.payments.length,
  }));
export const paidOnce = (total: string) => [
  { status: 'COMPLETED', total, paid: total, payments: 1 },
];
