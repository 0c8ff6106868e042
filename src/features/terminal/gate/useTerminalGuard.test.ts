/*
 * Takes the sales right from a cashier with a filled cart, then gives it back, and follows the
 * notice about the unpaid sale through both steps. The hook runs against the real stores and
 * toasts, which outlive a single case, so each case clears them at its end.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { setToastAdapter } from '@/core/notices/addToast';
import { setPermissionEnforcement } from '@/core/permissions/grants';
import type { GrantMap } from '@/core/permissions/permissionKeys';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import type { CurrentUser } from '@/core/session/types';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { clearToasts, showToast, useToasts } from '@/ui/toast/toasts';
import { useTerminalGuard } from './useTerminalGuard';

const sellingIn = (branchId: string): GrantMap => ({
  POS_CREATE_ORDER: { scope: 'BRANCH_SCOPED', branchIds: [branchId] },
});

// The first grant map lacks POS_CREATE_ORDER altogether; the second has it, but for a branch other
// than the active one, which leads to the choice of branch instead.
it.each([
  ['lost the right to sell', { CATALOG_VIEW: { scope: 'TENANT_ONLY' } }, '/(app)'],
  ['now works in another branch', sellingIn('beach'), '/(app)/select-branch'],
])(
  'a cashier who %s hears that the sale is not paid until they are back at it',
  async (_case, permissions, redirect) => {
    setToastAdapter({ add: showToast });
    const notices = renderHook(useToasts).result;
    setPermissionEnforcement(true);
    useCurrentUserStore.setState({
      user: { id: 'ana', userType: 'TENANT_USER' },
      permissions: sellingIn('center'),
      activeBranchId: 'center',
    } as Partial<CurrentUser>);
    const coffee = { productId: 'coffee', variantId: null, name: 'Café', unitPrice: '1800.00' };
    const { addItem, clearOrder } = useActiveOrderStore.getState();
    addItem({ ...coffee, quantity: 2, options: [], notes: null, modifierFreeQuota: {} });

    const { result, unmount } = renderHook(useTerminalGuard);
    // The guard remembers whether its first render was allowed and tells only those who were, so
    // this must be null before the rights change.
    expect(result.current).toBeNull();
    act(() => useCurrentUserStore.setState({ permissions } as Partial<CurrentUser>));
    expect(result.current).toBe(redirect);
    // The notice is added after an await, hence the wait. Its amount is 2 × 1800 = 3600.
    await waitFor(() =>
      expect(notices.current[0]).toMatchObject({
        title: 'La venta no se terminó de cobrar',
        description: expect.stringContaining('$3.600 siguen en el carrito'),
      }),
    );
    // A new guard, not the old one, has to withdraw the notice, which it finds through a variable
    // of the module.
    unmount();
    act(() => useCurrentUserStore.setState({ permissions: sellingIn('center') }));
    renderHook(useTerminalGuard);
    // A dismissed toast is still listed while it leaves, so the flag is checked and not an empty
    // list.
    expect(notices.current[0]).toMatchObject({ leaving: true });
    act(clearToasts);
    // Otherwise the next case would start with these two coffees and reach 7200.
    clearOrder();
  },
);
