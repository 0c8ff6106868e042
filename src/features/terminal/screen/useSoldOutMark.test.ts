/*
 * Reactivates the same product twice through the hook, before and after its variant is switched
 * off for the branch, and compares the titles of the two notices.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook } from '@testing-library/react-native';
import { BRANCHES, RESTAURANT } from '#demo/seed/businesses';
import { productId, variantId } from '#demo/seed/catalog';
import { put } from '#demo/state';
import { startTestShift } from '#tests/startTestShift';
import { setToastAdapter } from '@/core/notices/addToast';
import type { Product } from '@/domain/catalog/products/types';
import { useSoldOutMark } from './useSoldOutMark';

test('whoever brings a product back reads it where the office has switched it off for the branch', async () => {
  const shift = await startTestShift();
  const notices: string[] = [];
  setToastAdapter({ add: ({ title }) => String(notices.push(String(title))) });
  const { result } = renderHook(useSoldOutMark, shift);
  // It arrives marked as unavailable both times, so each call asks to bring it back and not to
  // mark it.
  const product = (name: string) =>
    ({ id: productId(name), name, isAvailableAtBranch: false }) as Product;

  await act(() => result.current(product('Ave palta')));
  // This row is apart from the sold-out mark, so taking the mark back leaves the product
  // unavailable at the branch.
  put(shift.demo.state.branchPrices, {
    id: 'off',
    tenantId: RESTAURANT,
    variantId: variantId('Ave palta'),
    locationId: BRANCHES.center,
    price: null,
    isAvailable: false,
  });
  await act(() => result.current(product('Ave palta')));
  expect(notices).toEqual(['Reactivado: Ave palta', 'Esta sucursal no vende Ave palta']);
  await shift.end();
});
