import { serviceNow } from '@/core/dates/serviceClock';
import { onlineOrderLabel } from '@/domain/orders/online/onlineOrderLabel';
import type { OnlineOrder } from '@/domain/orders/online/types';

/** What a customer shows at the counter to get an online order, in the form in which receipts are printed. */
export function buildPickupQrSlip(order: OnlineOrder) {
  const now = new Date(serviceNow()).toISOString();
  return {
    id: order.id,
    orderNumber: null,
    orderName: onlineOrderLabel(order),
    subtotal: '0',
    discountTotal: '0',
    taxTotal: '0',
    depositTotal: '0',
    total: '0',
    // By this the order is found again when the code is scanned.
    qrToken: order.id.replaceAll('-', ''),
    notes: null,
    createdAt: now,
    updatedAt: now,
    items: order.items.map((item) => ({
      id: item.id,
      productId: item.productId,
      variantId: item.variantId,
      quantity: item.quantity,
      unitPrice: item.unitPrice,
      lineTotal: item.lineTotal,
      productNameSnapshot: item.productNameSnapshot,
      variantNameSnapshot: item.variantNameSnapshot,
      notes: null,
      measureQuantity: null,
      measureUnit: null,
      ticketPriority: null,
      options: (item.options ?? []).map((option) => ({ ...option, label: null })),
    })),
  };
}
