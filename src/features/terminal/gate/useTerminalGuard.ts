import { useEffect, useState } from 'react';
import { formatCLP } from '@/core/money/money';
import { addToast } from '@/core/notices/addToast';
import { useAppRouteGuard, useRequirePermission } from '@/core/permissions/routeGuards';
import { branchWorkDone } from '@/core/session/changeBranch';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { dismissToast } from '@/ui';

let noticeOfCart = '';

/**
 * Lets in who may sell here. Rights change while people work: whoever is sent away in front of a
 * customer has to know what became of the sale.
 */
export function useTerminalGuard() {
  const appRedirect = useAppRouteGuard('/pos');
  const permissionRedirect = useRequirePermission('POS_CREATE_ORDER');
  const redirect = appRedirect ?? permissionRedirect;
  const [wasAllowed] = useState(redirect === null);
  const isSentAway = wasAllowed && redirect !== null && redirect !== '/(auth)/login';
  useEffect(() => {
    if (isSentAway) void tellOfCart();
  }, [isSentAway]);
  useEffect(() => {
    // Whoever is back sees the cart, and may have charged it before the notice would go.
    if (redirect === null) dismissToast(noticeOfCart);
  }, [redirect]);
  return redirect;
}

async function tellOfCart() {
  await branchWorkDone();
  const { items, grandTotal } = useActiveOrderStore.getState();
  if (items.length === 0) return;
  noticeOfCart = addToast({
    title: 'La venta no se terminó de cobrar',
    description: `Cambiaron tus permisos o tu sucursal. Los ${formatCLP(grandTotal())} siguen en el carrito.`,
    color: 'warning',
    timeout: 0,
  });
}
