import type { PosOrder } from '@/domain/orders/types';
import type { DiningTable } from '@/domain/room/tables/types';
import { accountName } from '@/domain/sales/cart/accountName';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { roundAccount } from '@/domain/sales/cart/roundAccount';
import { takeLinesAlong } from '@/domain/sales/cart/takeLinesAlong';
import { giveUpCart } from '@/domain/sales/checkout/given-up/giveUpCart';
import { wasCartSent } from '@/domain/sales/checkout/sale-record/wasCartSent';
import { settleColleaguesCart } from '@/domain/sales/checkout/settleColleaguesCart';
import { showDialog } from '@/ui';
import { cartFit } from './cartFit';

/**
 * Gives the cart its table, and the order that is open there. Asks before products change hands;
 * `isStillOpen` tells afterwards whether the table is still in sight. Answers whether it was done.
 */
export async function takeCartToTable(
  table: Pick<DiningTable, 'id' | 'code'>,
  order: PosOrder | undefined,
  isStillOpen: () => boolean,
): Promise<boolean> {
  const account = { tableId: table.id, orderId: order?.id ?? null };
  const fitNow = () => cartFit(useActiveOrderStore.getState(), account, wasCartSent());
  // Otherwise the next question tells.
  const outcome =
    fitNow() === 'fits' ? `Si seguís con él, pasa a la mesa ${table.code}.` : undefined;
  if (!(await settleColleaguesCart({ outcome, isStillWanted: isStillOpen }))) return false;
  const fit = fitNow();
  if (fit !== 'fits' && !((await ask(fit, table.code)) && isStillOpen())) return false;

  const cart = useActiveOrderStore.getState();
  if ((cart.attachedOrder?.id ?? null) !== account.orderId) {
    // Both leave an empty cart.
    const start = () => (order ? cart.attachToOrder(roundAccount(order)) : cart.detachOrder());
    if (fit === 'wasSent') giveUpCart(start);
    else takeLinesAlong(start);
  }
  cart.openAtTable(table.id, table.code);
  return true;
}

function ask(problem: 'isElsewhere' | 'wasSent', code: string) {
  const { attachedOrder, place } = useActiveOrderStore.getState();
  const { tableLabel } = place;
  const owner = attachedOrder
    ? accountName({ attachedOrder, tableLabel })
    : `la mesa ${tableLabel}`;
  if (problem === 'isElsewhere') {
    return showDialog({
      title: 'Hay productos en el carrito',
      message: `Son de ${owner}. Si seguís, pasan a la mesa ${code}.`,
      confirmLabel: `Pasar a la mesa ${code}`,
      cancelLabel: 'Volver',
    });
  }
  return showDialog({
    title: 'Hay productos en el carrito',
    message: `Ya se intentó enviarlos, así que no pueden pasar a la mesa ${code}. Si los necesitás, primero cobralos o guardalos.`,
    confirmLabel: 'Vaciar y seguir',
    cancelLabel: 'Volver',
    isDestructive: true,
  });
}
