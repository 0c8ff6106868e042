/*
 * Moves the cart of the terminal to a table in two phases: questions first, changes after. A
 * colleague's cart is settled before anything else, then `cartFit` and `lostOnTheWay` decide
 * whether a second question is due. Up to that point a refusal returns false with no move begun.
 * Afterwards the lines are carried over or given up, and the table is set last. The state lives in
 * the shared cart store, which is read afresh after each wait.
 */
import { canAddItems } from '@/domain/orders/orderActions';
import type { PosOrder } from '@/domain/orders/types';
import type { DiningTable } from '@/domain/room/tables/types';
import { accountName } from '@/domain/sales/cart/accountName';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { lostInAccount } from '@/domain/sales/cart/lostInAccount';
import { roundAccount } from '@/domain/sales/cart/roundAccount';
import { takeLinesAlong } from '@/domain/sales/cart/takeLinesAlong';
import { cancelledWithCart } from '@/domain/sales/checkout/given-up/cancelledWithCart';
import { giveUpCart } from '@/domain/sales/checkout/given-up/giveUpCart';
import { wasCartSent } from '@/domain/sales/checkout/sale-record/wasCartSent';
import { settleColleaguesCart } from '@/domain/sales/checkout/settleColleaguesCart';
import { showDialog } from '@/ui';
import { cartFit } from './cartFit';

/**
 * Gives the cart its table, and the order that is open there: one that takes no more gets another one beside it. Asks
 * before products change hands; `isStillOpen` tells afterwards whether the table is still in sight. Answers whether it
 * was done.
 */
export async function takeCartToTable(
  table: Pick<DiningTable, 'id'> & { code: string | null },
  openOrder: PosOrder | undefined,
  isStillOpen: () => boolean,
): Promise<boolean> {
  // At most one of `orderId` and `servedId` is set. If o7 takes products, they are 'o7' and null;
  // if not, null and 'o7'; at a free table both are null.
  const order = openOrder && canAddItems(openOrder.status) ? openOrder : null;
  const servedId = order ? null : (openOrder?.id ?? null);
  const account = { tableId: table.id, orderId: order?.id ?? null, servedId };
  const there = table.code ? `la mesa ${table.code}` : 'esa mesa';
  // A function rather than a value, because the cart may be emptied or changed while a question is
  // open.
  const fitNow = () => cartFit(useActiveOrderStore.getState(), account, wasCartSent());
  // Otherwise the next question tells.
  const outcome = fitNow() === 'fits' ? `Si seguís con él, pasa a ${there}.` : undefined;
  if (!(await settleColleaguesCart({ outcome, isStillWanted: isStillOpen }))) return false;
  const fit = fitNow();
  const lost = order && lostOnTheWay(order.id);
  // `isStillOpen` comes after the answer on purpose: asked earlier, it would miss a table closed
  // under the dialog.
  if ((fit !== 'fits' || lost) && !((await ask(fit, there, lost)) && isStillOpen())) return false;

  const cart = useActiveOrderStore.getState();
  // When the order stays the same, null included, the lines are left untouched, and a sale already
  // sent keeps its identity.
  if ((cart.attachedOrder?.id ?? null) !== account.orderId) {
    // Both leave an empty cart.
    const start = () => (order ? cart.attachToOrder(roundAccount(order)) : cart.detachOrder());
    // Lines that may have reached the server must not enter another order, so they are given up.
    // Others are picked up again after `start` has switched the order.
    if (fit === 'wasSent') giveUpCart(start);
    else takeLinesAlong(start, table.id);
  }
  // Needed with an empty cart too, and when the order didn't change, since the table may still be
  // another one.
  cart.openAtTable(table.id, table.code, servedId);
  return true;
}

/**
 * Null for an empty cart or one that is on this order already, as nothing changes hands then.
 */
function lostOnTheWay(orderId: string) {
  const cart = useActiveOrderStore.getState();
  const isTaken = cart.items.length > 0 && cart.attachedOrder?.id !== orderId;
  return isTaken ? lostInAccount(cart) : null;
}

/**
 * The wording follows `fit`. With 'fits' the dialog appears just because of `lost`, so the
 * sentence about the owner is left out.
 */
function ask(fit: ReturnType<typeof cartFit>, there: string, lost: string | null) {
  const { attachedOrder, place } = useActiveOrderStore.getState();
  const { tableLabel } = place;
  const owner = attachedOrder
    ? accountName({ attachedOrder, tableLabel })
    : `la mesa ${tableLabel}`;
  if (fit !== 'wasSent') {
    return showDialog({
      title: 'Hay productos en el carrito',
      message: [fit === 'isElsewhere' && `Son de ${owner}.`, `Si seguís, pasan a ${there}.`, lost]
        .filter(Boolean)
        .join(' '),
      confirmLabel: `Pasar a ${there}`,
      cancelLabel: 'Volver',
    });
  }
  return showDialog({
    title: 'Hay productos en el carrito',
    message: cancelledWithCart(
      `Ya se intentó enviarlos, así que no pueden pasar a ${there}. Si los necesitás, primero cobralos o guardalos.`,
    ),
    confirmLabel: 'Vaciar y seguir',
    cancelLabel: 'Volver',
    isDestructive: true,
  });
}
