/*
 * Checks that switching a variant off in one branch sends along the price on screen, using the
 * demo data as the server.
 */
import { act, renderHook } from '@testing-library/react-native';
import { newId } from '#demo/engine/ids';
import { BRANCHES, RESTAURANT } from '#demo/seed/businesses';
import { productId, variantId } from '#demo/seed/catalog';
import { put } from '#demo/state';
import { startTestShift } from '#tests/startTestShift';
import type { ProductVariant } from '@/domain/catalog/products/types';
import { useBranchPriceRow } from './useBranchPriceRow';

it('a branch that stops selling a dish keeps its price as the screen shows it', async () => {
  const shift = await startTestShift();
  const stored = put(shift.demo.state.branchPrices, {
    id: newId(),
    tenantId: RESTAURANT,
    variantId: variantId('Espresso'),
    locationId: BRANCHES.beach,
    price: '2190.50',
    isAvailable: true,
  });
  // The hook reads only these two fields of the variant, so the cast is enough.
  const espresso = { productId: productId('Espresso'), id: variantId('Espresso') };
  const { result } = renderHook(
    () => useBranchPriceRow(espresso as ProductVariant, BRANCHES.beach, stored),
    shift,
  );
  // The stored 2190.50 is shown in whole pesos, rounded up to 2191.
  expect(result.current.price).toBe('2191');
  await act(() => result.current.save(false));
  const now = shift.demo.state.branchPrices.get(stored.id);
  // No price was typed, yet 2191 is stored: the save reads the stored price again and sends it as
  // whole pesos.
  expect([Number(now?.price), now?.isAvailable]).toEqual([2191, false]);
  await shift.end();
});
