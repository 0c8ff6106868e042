/*
 * Checks that a typed price is only sold with an approval that holds, whichever way the cart
 * becomes an order. Each way of selling is reduced to a Way, so one test body can press it with a
 * stale approval, without network and with a new approval. The tests share the demo state in shift
 * and the one cart, both started anew by beforeEach. Lines go into the cart before a Way is made,
 * because some of them read the total or the lines at that moment.
 */
import { act, renderHook } from '@testing-library/react-native';
import { BRANCHES } from '#demo/seed/businesses';
import { paymentMethodId } from '#demo/seed/catalog';
import { tableId } from '#demo/seed/floor';
import { SAMPLE_CARDS } from '#demo/seed/giftCards';
import {
  addLine,
  cart,
  endCheckoutShift,
  newOrders,
  openCheckout,
  setLine,
  shift,
  startCheckoutShift,
} from '#tests/checkoutShift';
import { queryClient } from '@/core/cache/queryClient';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { setPermissionEnforcement } from '@/core/permissions/grants';
import { readBranchSettings } from '@/domain/branches/branchQueries';
import { requestApprovalToken } from '@/domain/sales/approvals/approvalQueries';
import { useSaveOrderModes } from './save/useSaveOrderModes';
import { useSplitPaymentFlow } from './split/useSplitPaymentFlow';

// Enforcement is a switch for the whole module, so it is turned back off at the end.
beforeAll(() => setPermissionEnforcement(true));
afterAll(() => setPermissionEnforcement(false));
beforeEach(async () => {
  await endCheckoutShift();
  await startCheckoutShift('caja@boldo.test');
  // The setting is changed before readBranchSettings, so that the query cache holds the branch
  // with pickups allowed.
  const { settings } = shift.demo.state.branches.get(BRANCHES.center) ?? {};
  Object.assign(settings ?? {}, { allowPickupOrders: true });
  await readBranchSettings(queryClient, BRANCHES.center);
});

/**
 * Both are functions because result.current is replaced on each render; a stored error would stay
 * the first one.
 */
type Way = { press: () => Promise<unknown>; error: () => string | null };

async function charging(method = 'Débito'): Promise<Way> {
  const checkout = await openCheckout(method);
  if (method === 'Gift card') act(() => checkout.current.setGiftCardCode(SAMPLE_CARDS.full));
  return { press: () => checkout.current.checkout(), error: () => checkout.current.error };
}

async function sharingOut(): Promise<Way> {
  const checkout = await openCheckout();
  // Read once, so the split and its single line below get the same amount.
  const { total } = checkout.current.totals;
  const { result } = renderHook(
    () => useSplitPaymentFlow({ checkout: checkout.current, total, onDone() {} }),
    { wrapper: shift.wrapper },
  );
  // One line takes the whole total, which leaves nothing unassigned.
  const id = result.current.lines[0]?.id ?? '';
  act(() => result.current.setMethod(id, paymentMethodId('Débito')));
  act(() => result.current.setAmount(id, String(total)));
  return {
    press: () => result.current.confirm(),
    // A refusal can be shown by the split form or by the checkout under it, so both are looked at.
    error: () => result.current.error ?? checkout.current.error,
  };
}

async function savingAccount(table?: string): Promise<Way> {
  const checkout = await openCheckout();
  if (table) act(() => cart().setTable(tableId(table), table));
  return { press: () => checkout.current.openTab(), error: () => checkout.current.error };
}

async function savingFor(kind: 'pickup' | 'delivery'): Promise<Way> {
  const checkout = await openCheckout();
  const { result } = renderHook(() => useSaveOrderModes(checkout.current, () => {}), {
    wrapper: shift.wrapper,
  });
  const press = () =>
    kind === 'pickup'
      ? result.current.createPickup()
      : result.current.createDelivery({ address: 'Lastarria 70', fee: 0 }, () => {});
  return { press, error: () => result.current.error };
}

async function addingRound(): Promise<Way> {
  const checkout = await openCheckout();
  // Kept before the cart is attached to the order, since the typed lines are added again from here
  // afterwards.
  const typed = cart().items;
  const [order] = [...shift.demo.state.orders.values()].filter(
    (one) => one.tableId === tableId('2'),
  );
  if (order) act(() => cart().attachToOrder(order));
  for (const { name, unitPrice } of typed.filter((line) => line.isOpenPrice)) {
    addLine(name, unitPrice, 1, true);
  }
  return { press: () => checkout.current.confirmRound(), error: () => checkout.current.error };
}

/**
 * Gets a real token from the demo service with a PIN and puts it in the cart, as opposed to the
 * made-up one in the test below.
 */
const approve = async () =>
  cart().setOverridePriceApprovalToken(
    (await requestApprovalToken({ action: 'POS_OVERRIDE_PRICE', pin: '2468', context: {} }))
      .approvalToken,
  );

it.each<[string, () => Promise<Way>]>([
  ['charged', () => charging()],
  ['charged to a gift card', () => charging('Gift card')],
  ['charged in parts', sharingOut],
  ['saved as an account', () => savingAccount()],
  ['saved for a table', () => savingAccount('T2')],
  ['saved for a pickup', () => savingFor('pickup')],
  ['sent as a delivery', () => savingFor('delivery')],
  ['added to an account', addingRound],
])('a typed price whose approval has run out is asked for again when it is %s', async (...way) => {
  const notices: AddToastOptions[] = [];
  // push returns the new length, so the first notice gets the id "1", the second "2".
  setToastAdapter({ add: (notice) => String(notices.push(notice)) });
  addLine('Varios', '2500.00', 1, true);
  const { press, error } = await way[1]();
  const isTyped = ({ productNameSnapshot }: { productNameSnapshot: string }) =>
    productNameSnapshot === 'Varios';
  // Counts lines over all orders, not orders, because a round goes into an order that exists
  // already.
  const sold = () =>
    [...shift.demo.state.orders.values()].flatMap(({ items }) => items.filter(isTyped)).length;
  const before = sold();
  // A token the service never gave out stands in for one that has run out.
  act(() => cart().setOverridePriceApprovalToken('of an hour ago'));
  await act(press);
  expect(error()).toMatch(/^Un producto con precio abierto.*desde el producto en el carrito/);
  expect(notices.length).toBeLessThan(2);
  // The product's dialog asks for a PIN then.
  expect(cart().overridePriceApprovalToken).toBeNull();

  // Without network nobody can approve it, and nothing is lost.
  setLine(false);
  // Pressed offline without an approval; the open price has to stay in the cart.
  await act(press);
  expect(cart().items.some(({ isOpenPrice }) => isOpenPrice)).toBe(true);
  await act(async () => setLine(true));

  await act(approve);
  await act(press);
  // The cart is empty, no error is left and exactly one line was sold, so the refused attempts
  // before it left none behind.
  expect([cart().items, error(), sold() - before]).toEqual([[], null, 1]);
  // A round makes no new order and the other ways one; two would mean that an attempt was repeated
  // as a second order.
  expect(newOrders().length).toBeLessThan(2);
});

describe('at a table that is known to have an account, a typed price', () => {
  // Taken, but with no account ids: the table is known to be in use, not by which account.
  const seat = { isTaken: true, accountIds: [] };
  beforeEach(async () => {
    addLine('Varios', '500.00', 1, true);
    await act(approve);
  });

  it.each([false, true])('joins it with one approval (joinsOpenOrders: %s)', async (isOneOrder) => {
    shift.demo.settings.joinsOpenOrders = isOneOrder;
    const checkout = await openCheckout();
    act(() => cart().setTable(tableId('2'), '2'));
    // The first call returns false to ask about joining, which is no error. No new approval is
    // fetched before the second, so the same one has to last.
    expect(await act(() => checkout.current.openTab({ seat }))).toBe(false);
    const asked = { joinTablePrompt: true, error: null, isProcessing: false };
    expect(checkout.current).toMatchObject(asked);
    expect(await act(() => checkout.current.openTab({ seat, joinExisting: true }))).toBe(true);
    // With joinsOpenOrders the lines go into the open order, so none is new; without it the table
    // gets one more.
    expect(newOrders()).toHaveLength(isOneOrder ? 0 : 1);
  });

  it('isn’t taken for that of others where the account is its own', async () => {
    const checkout = await openCheckout();
    act(() => {
      cart().setTable(tableId('T3'), 'T3');
      cart().setDiscount({ mode: 'FIXED', value: 500, reason: null });
    });
    // The refused discount makes the first openTab return false, after which the cart is changed
    // and approved again.
    shift.demo.switches.add({ path: 'pos-orders/*/adjustments', answer: { status: 422 } });
    expect(await act(() => checkout.current.openTab())).toBe(false);
    addLine('Espresso', '1990.00');
    await act(approve);
    // joinExisting isn't passed, yet this returns true although the seat is taken: the account
    // there is the one from the first attempt, and a single pending order remains.
    expect(await act(() => checkout.current.openTab({ seat }))).toBe(true);
    expect(newOrders().filter(({ status }) => status === 'PENDING')).toHaveLength(1);
  });
});
