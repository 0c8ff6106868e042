import { Decimal } from 'decimal.js';
import { z } from 'zod';
import { readBody } from '../engine/body';
import { newId } from '../engine/ids';
import { Refusal } from '../engine/refusal';
import type { Flow } from '../engine/service';
import type { Order } from '../records/sales';
import { changed, isOpen, orderNamed, orderView } from './orderBook';
import { adjustmentAmount, orderItemBody, priceItem } from './pricing';

/** What a coupon takes off the whole order. No promotion applies by itself yet. */
const COUPONS: Record<string, Pick<Order['adjustments'][number], 'mode' | 'value'>> = {
  BOLDO10: { mode: 'PERCENT', value: '10' },
};

const quoteBody = z.strictObject({
  items: z.array(orderItemBody),
  diningMode: z.enum(['DINE_IN', 'TAKEAWAY', 'DELIVERY']),
  couponCode: z.string().optional(),
});

export const promotions: Flow = (api, service) => {
  api.post('/pos-orders/quote-promotions', async (c) => {
    const { items, diningMode, couponCode } = await readBody(c, quoteBody);
    if (!couponCode) return c.json({ promotionDiscount: '0.00' });
    const coupon = COUPONS[couponCode];
    if (!coupon) {
      const refused = { valid: false, reason: 'El cupón no existe.' };
      return c.json({ promotionDiscount: '0.00', coupon: refused });
    }
    const caller = c.get('caller');
    const sale = { id: '', diningMode, locationId: caller.branchId ?? undefined };
    const subtotal = items.reduce(
      (sum, item) => sum.plus(priceItem(service, caller, sale, item).lineTotal),
      new Decimal(0),
    );
    const promotionDiscount = adjustmentAmount(coupon, subtotal).toFixed(2);
    return c.json({ promotionDiscount, coupon: { valid: true } });
  });

  api.post('/pos-orders/:id/apply-promotions', (c) => c.json(orderView(orderNamed(service, c))));

  api.post('/pos-orders/:id/apply-code', async (c) => {
    const order = orderNamed(service, c);
    const { code } = await readBody(c, z.strictObject({ code: z.string() }));
    const coupon = COUPONS[code];
    if (!coupon) throw new Refusal(400, 'INVALID_COUPON_CODE', 'El cupón no existe.');
    if (!isOpen(order)) throw new Refusal(409, 'POS_ORDER_CLOSED', 'La orden está cerrada.');
    const reason = `Cupón ${code}`;
    if (!order.adjustments.some((one) => one.reason === reason)) {
      order.adjustments.push({
        id: newId(),
        offlineId: null,
        orderItemId: null,
        type: 'DISCOUNT',
        ...coupon,
        reason,
        createdAt: service.clock.iso(),
      });
    }
    return c.json(changed(service, order));
  });
};
