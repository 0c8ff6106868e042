import { queryClient } from '@/core/cache/queryClient';
import { orderLabel } from '@/domain/orders/orderLabels';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import { loadedTableCode } from '@/domain/room/tables/tableQueries';
import { accountName } from '@/domain/sales/cart/accountName';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { takeLinesAlong } from '@/domain/sales/cart/takeLinesAlong';
import { forgetRounds, isRoundUnanswered } from '@/domain/sales/checkout/sale-record/sentCarts';
import { showDialog } from '@/ui';

/**
 * The account was paid or handed over while its next round was picked. The products stay in the cart, and
 * can go to a new account at the same table.
 */
export async function offerNewAccount(): Promise<void> {
  const {
    attachedOrder,
    place: { tableId, tableLabel },
  } = useActiveOrderStore.getState();
  if (!attachedOrder) return;
  const table = tableId
    ? { id: tableId, code: tableLabel }
    : await findTable(attachedOrder.id).catch(() => null);
  const place = table?.code ? ` en la mesa ${table.code}` : '';
  const label = orderLabel(attachedOrder);
  const account = accountName({ attachedOrder, tableLabel: table?.code ?? null });
  const isConfirmed = await showDialog({
    title: `Ya no se puede agregar a ${account}`,
    message: isRoundUnanswered(attachedOrder.id)
      ? `Un envío anterior de estos productos quedó sin respuesta: antes de repetirlos, revisá en Tickets si la orden ${label} ya los tiene. Si es así, avisá a la cocina.`
      : `Tus productos siguen en el carrito. Podés pasarlos a una cuenta nueva${place} y guardarla para que lleguen a la cocina.`,
    confirmLabel: 'Abrir cuenta nueva',
    cancelLabel: 'Volver',
  });
  const cart = useActiveOrderStore.getState();
  if (!isConfirmed || cart.attachedOrder?.id !== attachedOrder.id) return;
  forgetRounds(({ orderId }) => orderId === attachedOrder.id);
  takeLinesAlong(cart.detachOrder);
  // Where that one is only handed over, its guests still sit there.
  if (table) cart.setTable(table.id, table.code, attachedOrder.id);
}

async function findTable(orderId: string) {
  const { tableId: id } = await fetchOrderById(orderId);
  if (!id) return null;
  return { id, code: loadedTableCode(queryClient, id) };
}
