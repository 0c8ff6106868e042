/*
 * Checks that lines brought from another branch get the prices of the cart's branch, and that the
 * others are left alone. The first test moves a cart from one branch to the other through the
 * store. The second writes a cart into storage as another window would and lets the store take it
 * up. Both then render the hook and wait for the prices, since the catalogue arrives later than
 * the cart.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { found } from '#demo/engine/refusal';
import { BRANCHES } from '#demo/seed/businesses';
import { productId, variantId } from '#demo/seed/catalog';
import { startTestShift } from '#tests/startTestShift';
import { followCart, saveCartNow, useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { keyValueStore } from '@/platform/keyValueStore';
import { usePricesOfBranch } from './usePricesOfBranch';

it('prices what came along as this branch does, and leaves what it does not sell', async () => {
  const shift = await startTestShift();
  // Records what the center branch asks for a variant. A null price makes it unavailable there.
  const atCenter = (product: string, variant: string | undefined, price: string | null) => {
    const id = variantId(product, variant);
    const { tenantId } = found(shift.demo.state.variants.get(id), product);
    const own = { id, tenantId, variantId: id, locationId: BRANCHES.center, price };
    shift.demo.state.branchPrices.set(id, { ...own, isAvailable: price !== null });
  };
  atCenter('Cazuela de vacuno', undefined, '7900.00');
  atCenter('Aceitunas de Azapa', undefined, '10000.00');
  atCenter('Papas fritas', 'Individual', '4100.00');
  atCenter('Charquicán', undefined, null);

  const { addItem, takeToBranch } = useActiveOrderStore.getState();
  // The lines are added while the cart belongs to the beach branch. The move to the center
  // afterwards is what leaves them marked with the branch of their prices.
  takeToBranch(BRANCHES.beach);
  const add = (product: string, changes: object = {}) =>
    addItem({
      productId: productId(product),
      variantId: null,
      name: product,
      quantity: 1,
      unitPrice: '500.00',
      options: [],
      notes: null,
      modifierFreeQuota: {},
      ...changes,
    });
  add('Cazuela de vacuno');
  // A quarter of the weight unit at 10000.00 comes to 2500, which is expected below.
  add('Aceitunas de Azapa', { measureQuantity: 0.25 });
  add('Papas fritas', { variantId: variantId('Papas fritas', 'Individual') });
  // A typed price belongs to no catalogue: it stays at 500 and only loses its mark.
  add('Varios', { isOpenPrice: true });
  // The center doesn't sell this one, so it keeps both the price of 500 and the mark of the beach.
  add('Charquicán');
  takeToBranch(BRANCHES.center);

  // Sizes are on sale at their general prices until they are read once more.
  shift.demo.switches.add({ path: '**/branch-prices', answer: { status: 503 } });
  renderHook(usePricesOfBranch, { wrapper: shift.wrapper });
  const prices = () =>
    useActiveOrderStore
      .getState()
      .items.map(({ unitPrice, pricedIn }) => [Number(unitPrice), pricedIn]);
  await waitFor(() =>
    expect(prices()).toEqual([
      [7900, undefined],
      [2500, undefined],
      [4100, undefined],
      [500, undefined],
      [500, BRANCHES.beach],
    ]),
  );
  act(() => useActiveOrderStore.getState().clearOrder());
  await shift.end();
});

it('leaves what another window sells in its own branch to that one', async () => {
  const shift = await startTestShift();
  const { takeToBranch, clearOrder } = useActiveOrderStore.getState();
  takeToBranch(BRANCHES.center);
  const lines = [
    ['Charquicán', undefined],
    // Taken along from here.
    ['Cazuela de vacuno', BRANCHES.center],
    ['Barros Luco', 'a third branch'],
  ].map(([name = '', pricedIn]) => ({
    ...{ localId: name, name, pricedIn, productId: productId(name) },
    ...{ quantity: 1, unitPrice: '500.00', options: [], modifierFreeQuota: {} },
  }));
  // This window's own cart is written first, so that a delayed write of it can't replace what the
  // test puts under the same key.
  await saveCartNow();
  const state = { items: lines, branchId: BRANCHES.beach };
  await keyValueStore.setItem('kova-active-order', JSON.stringify({ state, version: 0 }));
  await followCart();

  renderHook(usePricesOfBranch, { wrapper: shift.wrapper });
  const prices = () =>
    useActiveOrderStore.getState().items.map(({ unitPrice }) => Number(unitPrice));
  // The hook passes over lines that have no mark or bear the mark of the cart's own branch. The
  // change to 7900 shows that the catalogue had arrived by the time the other two were left at
  // 500.
  await waitFor(() => expect(prices()).toEqual([500, 500, 7900]));
  act(clearOrder);
  await shift.end();
});
