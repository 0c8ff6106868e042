import { showErrorToast } from '@/core/errors/errorToast';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { addToast } from '@/core/notices/addToast';
import { offerLater } from '@/core/notices/offerLater';
import { isRefundable } from '@/domain/orders/orderActions';
import { canVoid, isFinalStatus } from '@/domain/orders/orderStatus';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import { type LastSale, orderOfSale } from '@/domain/sales/checkout/end/lastSale';
import { forgetLastSale } from '@/domain/sales/checkout/on-screen/finishSale';
import { refreshOfflineSales } from '@/domain/sales/offline-queue/decisions/offlineSalesList';
import { watchScreen } from '@/ui/overlay/layers';
import type { TerminalTool } from '../types';

/**
 * What nobody has heard of yet is taken back where it waits, and what is paid or over by giving its money back, also
 * where that comes to nothing.
 */
export async function openToVoid(sale: LastSale, open: (tool: TerminalTool) => void) {
  const hasGoneOn = watchScreen();
  const show = (tool: TerminalTool) =>
    hasGoneOn()
      ? offerLater('Encontramos la venta que ibas a anular', 'Abrir', () => open(tool))
      : open(tool);
  try {
    const orderId = await orderOfSale(sale);
    if (orderId) {
      const order = await fetchOrderById(orderId).catch(() => null);
      if (isFinalStatus(order?.status)) {
        forgetLastSale(orderId);
        return addToast({ title: 'La última venta ya se anuló o se devolvió' });
      }
      const isRefund =
        order && (isRefundable(order.status, order.amountPaid) || !canVoid(order.status));
      return show(isRefund ? { refundOrderId: orderId } : { voidOrderId: orderId });
    }
    // The list looks only every few seconds by itself.
    await refreshOfflineSales();
    show('unsent-sales');
  } catch (error) {
    if (httpStatusOf(error) !== 404) showErrorToast(error);
    else addToast({ title: 'La última venta ya se descartó' });
  }
}
