/*
 * Saves accounts through the real checkout hook against the demo service and follows what
 * promotions do to them: on saving, after a round, before a charge and on opening. Promotions
 * reach an account after the save has already answered, so the tests wait for the discount or the
 * toast instead of reading it at once. They switch a promotion on and off by changing the demo's
 * own object.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { totalsOf } from '#demo/flows/pricing';
import { productId } from '#demo/seed/catalog';
import { put } from '#demo/state';
import { addLine, cart, newOrders, openCheckout, shift, switches } from '#tests/checkoutShift';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import { pricedForCharge } from './pricedForCharge';
import { usePromotionsOnOpening } from './usePromotionsOnOpening';

/**
 * Shared by the tests and emptied in place before each one. `push` returns the new length, which
 * serves as the toast's id.
 */
const toasts: AddToastOptions[] = [];
beforeEach(() => {
  toasts.length = 0;
  setToastAdapter({ add: (toast) => String(toasts.push(toast)) });
});

/** Half the price of a juice, as long as it lasts. */
function startHappyHour() {
  // Any promotion of the demo serves as a template, so the fields not named below keep valid
  // values.
  const { promotions } = shift.demo.state;
  const [promotion] = promotions.values();
  if (!promotion) throw new Error('Nothing is on offer.');
  // Callers keep the returned object and later change its `isActive` or its rules, which the
  // demo's pricing then follows.
  return put(promotions, {
    ...promotion,
    id: 'happy hour',
    type: 'ITEM_DISCOUNT',
    conditions: { productIds: [productId('Jugo natural')] },
    rewards: { discountType: 'PERCENT', discountValue: 50 },
  });
}

async function saveAccount() {
  const checkout = await openCheckout();
  expect(await act(() => checkout.current.openTab())).toBe(true);
  const [account] = newOrders();
  if (!account) throw new Error('There is no account.');
  // A function, because the totals have to be worked out anew at each look while `waitFor`
  // repeats.
  const discount = () => Number(totalsOf(account).discountTotal);
  return { account, checkout, discount };
}

it('an account has the promotions in force as soon as it is saved, and after each round', async () => {
  const happyHour = startHappyHour();
  addLine('Jugo natural', '3200.00');
  const { account, checkout, discount } = await saveAccount();
  // Half of one juice at 3200. The round below adds a second one, so the discount becomes 3200.
  await waitFor(() => expect(discount()).toBe(1600));
  cart().attachToOrder(account);
  addLine('Jugo natural', '3200.00');
  expect(await act(() => checkout.current.confirmRound())).toBe(true);
  await waitFor(() => expect(discount()).toBe(3200));
  expect(toasts).toEqual([]);

  // Whoever told its guests another sum hears that a promotion was switched off.
  happyHour.isActive = false;
  // The name ends up in the toast's title, after the account's number.
  account.orderName = 'Pancho';
  cart().attachToOrder(account);
  addLine('Espresso', '1990.00');
  expect(await act(() => checkout.current.confirmRound())).toBe(true);
  // The discount fell from 3200 to 0, and the toast names that difference. The rounds before it
  // raised the discount, so they told nobody.
  await waitFor(() => expect(toasts).toHaveLength(1));
  expect(toasts[0]).toMatchObject({
    title: `Ahora son $24.190: subió la cuenta #${account.orderNumber} · Pancho`,
    description: 'Sus promociones descuentan $3.200 menos que antes. Avisale al cliente.',
  });
  // Pricing for a charge follows the promotion both ways: back to 3200 here, and to 0 below, where
  // a cancelled part does not count as pending and so does not hold the total.
  happyHour.isActive = true;
  await pricedForCharge(await fetchOrderById(account.id), []);
  expect(discount()).toBe(3200);

  // An account whose division was undone is priced like any other.
  happyHour.isActive = false;
  await pricedForCharge(await fetchOrderById(account.id), [{ status: 'CANCELLED' }]);
  expect(discount()).toBe(0);
});

it('where a cheaper dish is now the free one, nobody reads that its promotion has ended', async () => {
  const drinks = [productId('Jugo natural'), productId('Espresso')];
  // Changes the stored promotion in place. Both drinks count as bought and as free, so which one
  // is free depends on their prices.
  Object.assign(startHappyHour(), {
    type: 'BUY_X_GET_Y',
    conditions: { buyProductIds: drinks, getProductIds: drinks },
    rewards: { discountType: 'PERCENT', discountValue: 100 },
  });
  addLine('Jugo natural', '3200.00', 2);
  const { account, checkout, discount } = await saveAccount();
  await waitFor(() => expect(discount()).toBe(3200));
  cart().attachToOrder(account);
  addLine('Espresso', '1990.00');
  expect(await act(() => checkout.current.confirmRound())).toBe(true);
  await waitFor(() => expect(toasts).toHaveLength(1));
  // With two juices, one of 3200 was free. The espresso of 1990 is now the cheapest and takes its
  // place: 3200 − 1990 = 1210 less.
  expect(toasts[0]?.description).toBe(
    'Sus promociones descuentan $1.210 menos que antes. Avisale al cliente.',
  );
});

it('whoever opens an account sees a promotion that began since, and none goes before it is charged', async () => {
  const { orders } = shift.demo.state;
  // An order that the demo already had, to tell apart from the account saved here.
  const other = [...orders.values()].find(({ status }) => status === 'PREPARING');
  if (!other) throw new Error('Nobody else is here.');
  addLine('Jugo natural', '3200.00');
  const { account, discount } = await saveAccount();
  // The order ids whose promotions were asked for and answered with 200, in the order received.
  const askedFor = () =>
    switches()
      .received.filter(({ path, status }) => path.endsWith('/apply-promotions') && status === 200)
      .map(({ path }) => path.split('/')[1]);
  // The request made by the save has to be over before the promotion starts. Otherwise the
  // discount could come from saving and not from opening.
  await waitFor(() => expect(askedFor()).toEqual([account.id]));

  const happyHour = startHappyHour();
  const open = async (ids: string[]) => {
    const shown = await Promise.all(ids.map((id) => fetchOrderById(id)));
    renderHook(() => usePromotionsOnOpening(shown), { wrapper: shift.wrapper });
  };
  await open([account.id]);
  await waitFor(() => expect(discount()).toBe(1600));

  happyHour.isActive = false;
  // Forgets the earlier requests, so that what is counted next belongs to this opening.
  switches().received.length = 0;
  await open([account.id, other.id]);
  // The account that already has its discount is not asked for again, and keeps its 1600 although
  // the promotion is off.
  await waitFor(() => expect(askedFor()).toEqual([other.id]));
  expect(discount()).toBe(1600);
});
