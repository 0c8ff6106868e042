/*
 * Follows one cart, an item of 11900 with a fixed discount of 1000, while a tax rate and then a
 * tax mode of the branch reach the user store. The steps build on one another, as the stores keep
 * what was set before.
 */
import '@/core/session/writeBehindStorage';
import { act, renderHook } from '@testing-library/react-native';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { useActiveOrderStore } from './activeOrderStore';
import { useOrderBaseTotals } from './useOrderBaseTotals';

it('follows the cart and the tax mode of the branch', () => {
  const { result } = renderHook(() => useOrderBaseTotals());
  const amounts = () => {
    const { showTax, netSubtotal, iva, discountAmt, total } = result.current;
    return [showTax, ...[netSubtotal, iva, discountAmt, total].map(Number)];
  };
  act(() => {
    const cart = useActiveOrderStore.getState();
    cart.addItem({
      productId: 'menu',
      variantId: null,
      name: 'Menú',
      quantity: 1,
      unitPrice: '11900',
      options: [],
      notes: null,
      modifierFreeQuota: {},
    });
    cart.setDiscount({ mode: 'FIXED', value: 1000, reason: null });
  });
  expect(amounts()).toEqual([false, 11900, 0, 1000, 10900]);

  act(() => useCurrentUserStore.setState({ taxRate: 19, activeBranchId: 'b1' }));
  // The price contains the tax: 11900 / 1.19 = 10000, and 1900 of tax.
  expect(amounts()).toEqual([true, 10000, 1900, 1000, 10900]);

  act(() => useCurrentUserStore.setState({ branchTaxModes: { b1: 'EXCLUSIVE' } }));
  // Now the tax goes on top: 11900 + 2261 - 1000 = 13161.
  expect(amounts()).toEqual([true, 11900, 2261, 1000, 13161]);
});
