/*
 * Sends a discount of a line or of a whole order through sendOnce, so that a repeat after a lost
 * answer does not take it off twice. Whether an earlier try went through is judged by the discount
 * total, read afresh from the order.
 */
import { mutationOptions } from '@tanstack/react-query';
import { number } from 'superstruct';
import { orderKeys } from '@/core/cache/queryKeys';
import { readNow } from '@/core/cache/readNow';
import { refresh } from '@/core/cache/refresh';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { sendOnce } from '@/core/writes/sendOnce';
import { orderQuery } from '@/domain/orders/orderQueries';
import { type OrderDiscount, sendDiscount } from '@/domain/sales/discounts/discountQueries';
import { refusalOf } from '@/domain/sales/requests/refusal';

type LineDiscount = OrderDiscount & { offlineId: string };

/** What `sendOnce` knows it by. */
export const discountTarget = ({
  orderId,
  orderItemId,
}: Pick<OrderDiscount, 'orderId' | 'orderItemId'>) => `discount ${orderItemId ?? orderId}`;

/** Without a line, it is taken off the whole order. */
export const lineDiscountMutation = mutationOptions({
  mutationFn(discount: LineDiscount, { client }) {
    const { orderId, orderItemId } = discount;
    async function readDiscount() {
      const order = await readNow(client, orderQuery(orderId));
      const line = order.items.find(({ id }) => id === orderItemId);
      // A missing total reads as 0, and so does a line that is no longer in the order.
      return Number((orderItemId ? line : order)?.discountTotal ?? 0);
    }
    return sendOnce({
      target: discountTarget(discount),
      attempt: discount.offlineId,
      doneText:
        'El descuento anterior, que quedó sin respuesta, sí se aplicó. Si falta otro, aplicalo ahora.',
      kept: number(),
      content: `${discount.mode} ${discount.value}`,
      look: readDiscount,
      // Not found has to be null and not false. With 1000 before, a total of 2500 gives true, and
      // 1000 again gives null.
      find: async (before) => (await readDiscount()) > before || null,
      send: (patience, offlineId) => sendDiscount({ ...discount, offlineId }, patience),
      isKnownById: true,
      // The second sending finds its approval used up, or the discount there.
      isEcho: (error) =>
        refusalOf(error).isRepeated ||
        (discount.headers !== undefined && httpStatusOf(error) === 403),
    });
  },
  /** It counts as running until the order under the sheet shows it. */
  onSuccess(_answer, { orderId }, _before, { client }) {
    // The lists are not waited for. Only the promise for the order's detail is returned, and the
    // mutation stays pending until that one settles.
    refresh(client, orderKeys.lists());
    return client.invalidateQueries({ queryKey: orderKeys.detail(orderId) });
  },
});
