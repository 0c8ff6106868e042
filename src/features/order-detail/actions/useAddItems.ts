/*
 * Points the terminal's cart at an existing order, or at its table, and then goes to the terminal.
 * The hook first lets finishSavingFirst decide, and calls takeCartToOrder if that has no answer;
 * it navigates only when the result is true. The cart lives in the shared active-order store, so
 * products already in it are given up only after the user agrees.
 */
import { queryClient } from '@/core/cache/queryClient';
import { useIsMounted } from '@/core/timing/useIsMounted';
import { canAddItems } from '@/domain/orders/orderActions';
import { orderLabel } from '@/domain/orders/orderLabels';
import type { PosOrder } from '@/domain/orders/types';
import { loadedTableCode, readTableCode } from '@/domain/room/tables/tableQueries';
import { accountName } from '@/domain/sales/cart/accountName';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { roundAccount } from '@/domain/sales/cart/roundAccount';
import { cancelledWithCart } from '@/domain/sales/checkout/given-up/cancelledWithCart';
import { finishSavingFirst } from '@/domain/sales/checkout/given-up/finishSavingFirst';
import { giveUpCart } from '@/domain/sales/checkout/given-up/giveUpCart';
import { settleColleaguesCart } from '@/domain/sales/checkout/settleColleaguesCart';
import { takeCartToTable } from '@/features/tables/table-sheet/takeCartToTable';
import { useNavigateToSection } from '@/shell/section-navigation/useNavigateToSection';
import { showDialog } from '@/ui';

/** Goes on selling at the terminal, for the guests of this order. */
export function useAddItems(order: PosOrder, onGoToTerminal?: () => void) {
  const navigateToSection = useNavigateToSection();
  const isMounted = useIsMounted();
  return async () => {
    // `??` passes on null or undefined alone: a false from finishSavingFirst is final and stops
    // here.
    const isReady = (await finishSavingFirst(order)) ?? (await takeCartToOrder(order, isMounted));
    if (!isReady) return;
    if (onGoToTerminal) onGoToTerminal();
    else navigateToSection('/pos');
  };
}

/**
 * The next products join this order, or its guests' table once it takes no more. Asks before products are lost. Answers
 * whether the cart is for them now.
 */
export async function takeCartToOrder(order: PosOrder, isStillOpen = () => true): Promise<boolean> {
  // An order that takes no more products but has a table sends the cart to the table instead,
  // where a new order can begin.
  if (order.tableId && !canAddItems(order.status)) {
    const code = await readTableCode(queryClient, order.tableId);
    // The page may have closed while the code was read, and then the cart is left as it is.
    return isStillOpen() && takeCartToTable({ id: order.tableId, code }, order, isStillOpen);
  }
  if (!(await settleColleaguesCart({ isStillWanted: isStillOpen }))) return false;
  // Read after the wait above, since settling may have changed the cart.
  const { attachedOrder, items, attachToOrder, setTable } = useActiveOrderStore.getState();
  // The cart is already for this order, so its products stay and nothing is asked.
  if (attachedOrder?.id === order.id) return true;
  if (items.length > 0 && !(await confirmEmptyCart(order))) return false;
  giveUpCart(() => attachToOrder(roundAccount(order)));
  // Takes the code if it is already loaded, without waiting. If it isn't, the cart is still
  // attached to the order, just without its table set.
  const tableCode = loadedTableCode(queryClient, order.tableId);
  if (order.tableId && tableCode) setTable(order.tableId, tableCode);
  return true;
}

function confirmEmptyCart(order: PosOrder) {
  const { attachedOrder, place } = useActiveOrderStore.getState();
  const toEmpty = `Para agregar productos a la orden ${orderLabel(order)} hay que vaciarlo.`;
  // A cart attached to an order holds a round to confirm; one without can be charged or saved, so
  // the advice differs.
  const advice = attachedOrder
    ? `Son para ${accountName({ attachedOrder, tableLabel: place.tableLabel })}. ${toEmpty} Si los necesitás, primero confirmá esa ronda.`
    : `${toEmpty} Si los necesitás, primero cobralos o guardalos.`;
  return showDialog({
    title: 'Hay productos en el carrito',
    message: cancelledWithCart(advice),
    confirmLabel: 'Vaciar y seguir',
    cancelLabel: 'Volver',
    isDestructive: true,
  });
}
