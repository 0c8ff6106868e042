/*
 * Takes one cart through changes of tax rate, tax mode, lines and discount, and compares the
 * hook's amounts with worked figures after each. The steps build on each other, because both
 * stores keep their state between them.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook } from '@testing-library/react-native';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { useActiveOrderStore } from './activeOrderStore';
import { useOrderBaseTotals } from './useOrderBaseTotals';

it('comes to what the server asks for: tax on top by the mode of the branch, and deposits', () => {
  const { result } = renderHook(() => useOrderBaseTotals());
  const amounts = () => {
    const { showTax, netSubtotal, iva, discountAmt, total } = result.current;
    expect(useActiveOrderStore.getState().grandTotal()).toEqual(total);
    return [showTax, ...[netSubtotal, iva, discountAmt, total].map(Number)];
  };
  act(() => {
    const cart = useActiveOrderStore.getState();
    cart.addItem({
      productId: 'menu',
      variantId: null,
      name: 'Menú',
      quantity: 2,
      unitPrice: '5950',
      depositAmount: '250.00',
      options: [],
      notes: null,
      modifierFreeQuota: {},
    });
    cart.setDiscount({ mode: 'FIXED', value: 1000, reason: null });
  });
  // 2 × 5950 − 1000 + 2 × 250 of deposits = 11400.
  expect(amounts()).toEqual([false, 10900, 0, 1000, 11400]);

  act(() => useCurrentUserStore.setState({ taxRate: 19, activeBranchId: 'b1' }));
  // Included tax comes out of the discounted 10900: 10900 / 1.19 ≈ 9160, and the total stays.
  expect(amounts()).toEqual([true, 9160, 1740, 1000, 11400]);

  act(() => useCurrentUserStore.setState({ branchTaxModes: { b1: 'EXCLUSIVE' } }));
  // On top, 19 % of the undiscounted 11900 is 2261, so 11900 + 2261 − 1000 + 500 = 13661.
  expect(amounts()).toEqual([true, 11900, 2261, 1000, 13661]);

  act(() =>
    useActiveOrderStore.getState().addItem({
      productId: 'book',
      variantId: null,
      name: 'Libro de recetas, exento',
      quantity: 1,
      unitPrice: '8000',
      taxRate: 0,
      options: [],
      notes: null,
      modifierFreeQuota: {},
    }),
  );
  // The line's own rate of 0 wins over the 19: net grows by 8000, tax doesn't.
  expect(amounts()).toEqual([true, 19900, 2261, 1000, 21661]);

  act(() =>
    useActiveOrderStore.getState().setDiscount({ mode: 'PERCENT', value: 100, reason: null }),
  );
  act(() => useCurrentUserStore.setState({ branchTaxModes: {} }));
  // The discount takes all 19900 of the lines but leaves the deposits due.
  expect(amounts()).toEqual([true, 0, 0, 19900, 500]);
});
