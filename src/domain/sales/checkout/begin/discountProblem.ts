import { hasAnyPermission } from '@/core/permissions/grants';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { useActiveOrderStore } from '../../cart/activeOrderStore';
import type { SaleProgress } from '../sale-record/types';

/**
 * Somebody else may have given the cart its discount. The service would make the order first, and then refuse
 * to lower it: the kitchen would cook what nobody can charge.
 */
export function discountProblem({ hasDiscount }: Pick<SaleProgress, 'hasDiscount'>): string | null {
  const { permissions, activeBranchId } = useCurrentUserStore.getState();
  const mayDiscount = hasAnyPermission(
    permissions,
    ['POS_APPLY_DISCOUNT', 'POS_APPLY_LARGE_DISCOUNT'],
    activeBranchId,
  );
  if (hasDiscount || mayDiscount || !useActiveOrderStore.getState().discount) return null;
  return 'Este carrito tiene un descuento, y vos no podés darlos. Quitalo, o pedile a quien lo puso que termine la venta.';
}
