import { queryClient } from '@/core/cache/queryClient';
import { useActiveOrderStore } from '../cart/activeOrderStore';
import { showPromotions } from '../discounts/showPromotions';
import { exclusively, fail } from './checkoutStore';
import { finishSale, registerSale } from './end/finishSale';
import { printCart } from './end/printCart';
import { runOfflineOpenTab } from './offline/offlineCheckout';
import { sellEitherWay } from './offline/sellEitherWay';
import type { Press } from './Press';
import { removeSurcharge } from './payment/payOrder';
import { prepareSale, shownSale } from './prepareSale';

/** Saves the cart as an order that is paid later. */
export const openTab = (press: Press, joinExisting?: boolean): Promise<boolean> =>
  exclusively(() =>
    sellEitherWay(
      () => openTabOnline(press, joinExisting),
      () => openTabOffline(press),
    ),
  );

async function openTabOnline(press: Press, joinExisting?: boolean) {
  const resume = () => openTab(press, joinExisting);
  const options = { skipExtras: true, joinExisting };
  const sale = await prepareSale(options, { asker: 'save', resume });
  if (!sale) return false;
  const cart = useActiveOrderStore.getState();
  const saved = printCart(cart);
  if (!sale.isPaid) await removeSurcharge(sale);
  const { tableLabel } = cart;
  await finishSale({ orderId: sale.orderId, dishes: saved, tableLabel }, press);
  // An earlier charge had arrived after all.
  if (sale.isPaid) registerSale(sale.orderId, saved, press);
  else {
    press.onOpenTab?.(sale.orderId, tableLabel, saved);
    void showPromotions(queryClient, sale.orderId);
  }
  return true;
}

async function openTabOffline(press: Press) {
  const sale = shownSale();
  if (!sale) return false;
  const cart = useActiveOrderStore.getState();
  const isPlaced = sale.orderId !== null && (sale.hasDiscount || !cart.discount);
  if (press.offlineTabBlockedReason && !isPlaced) return fail(press.offlineTabBlockedReason);
  const problem = await runOfflineOpenTab(press.plainMethodId);
  if (problem) return fail(problem);
  await finishSale();
  press.onOfflineTab?.(printCart(cart), cart.tableLabel);
  return true;
}
