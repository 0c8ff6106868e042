import { mutationOptions } from '@tanstack/react-query';
import { orderKeys } from '@/core/cache/queryKeys';
import { readNow } from '@/core/cache/readNow';
import { refresh } from '@/core/cache/refresh';
import { orderQuery } from '@/domain/orders/orderQueries';
import { type OrderDiscount, sendDiscount } from '@/domain/sales/discounts/discountQueries';
import { sendOnce } from '../sendOnce';

type LineDiscount = OrderDiscount & { orderItemId: string; offlineId: string };

export const lineDiscountMutation = mutationOptions({
  mutationFn: (discount: LineDiscount, { client }) =>
    sendOnce({
      target: `discount ${discount.orderItemId}`,
      attempt: discount.offlineId,
      doneText:
        'El descuento anterior, que quedó sin respuesta, sí se aplicó. Si falta otro, aplicalo ahora.',
      async read() {
        const { items } = await readNow(client, orderQuery(discount.orderId));
        return Number(items.find(({ id }) => id === discount.orderItemId)?.discountTotal ?? 0);
      },
      isDone: (now, before) => now > before,
      send: () => sendDiscount(discount),
      isApproved: discount.headers !== undefined,
    }),
  /** It counts as running until the order under the sheet shows it. */
  onSuccess(_answer, { orderId }, _before, { client }) {
    refresh(client, orderKeys.lists());
    return client.invalidateQueries({ queryKey: orderKeys.detail(orderId) });
  },
});
