import { useShallow } from 'zustand/react/shallow';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { useActiveOrderStore } from '../../cart/activeOrderStore';
import { keptBenefits } from '../order/orderBenefits';
import { dueBeforeSurcharge } from '../payment/refuseOtherTotal';
import { agreedTotal } from '../sale-record/agreedPromotions';
import { knownSale } from '../sale-record/currentSale';
import { useSentCarts } from '../sale-record/sentCarts';
import type { SaleProgress } from '../sale-record/types';
import { checkoutStore, showTotal } from './checkoutStore';

/** What an order comes to that has a coupon or points, which the cart knows nothing of. */
function loweredTotal(sale: SaleProgress | undefined): number | null {
  if (!sale || sale.isPaid || !(sale.coupon || sale.redemption)) return null;
  const isHere = sale.locationId === useCurrentUserStore.getState().activeBranchId;
  if (!isHere) return null;
  return sale.isPartPaid ? agreedTotal(sale) : dueBeforeSurcharge(sale);
}

/** For the cart: what its customer was told, and what has lowered it. */
export function useLoweredTotal() {
  const cartId = useActiveOrderStore((cart) => cart.committedOfflineId);
  return useSentCarts(
    useShallow(({ carts }) => {
      const sale = carts.find((one) => one.cartId === cartId);
      const by = [sale?.coupon && 'Cupón', sale?.redemption && 'Puntos'].filter(Boolean);
      return { lowered: loweredTotal(sale), by: by.join(' y ') };
    }),
  );
}

/** Whoever opens the terminal goes on with the coupon and the points that the order has. */
export function takeUpBenefits() {
  const { isProcessing, ...entered } = checkoutStore.getState();
  const sale = knownSale();
  const base = loweredTotal(sale);
  if (isProcessing || !sale || base === null) return;
  const kept = keptBenefits(sale, entered);
  if (!kept) return;
  checkoutStore.setState(kept);
  showTotal({ base, surcharge: 0 }, null);
}
