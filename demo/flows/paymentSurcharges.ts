import { z } from 'zod';
import { readBody } from '../engine/body';
import { newId } from '../engine/ids';
import { Refusal } from '../engine/refusal';
import type { Flow } from '../engine/service';
import { paymentMethodId } from '../seed/catalog';
import { changed, isOpen, orderNamed } from './orderBook';

const REASON = 'PAYMENT_SURCHARGE';
const SURCHARGED = paymentMethodId('Crédito');
const SURCHARGE = '500.00';

/** Paying by credit card costs extra at the restaurant. */
export const paymentSurcharges: Flow = (api, service) => {
  api.get('/locations/:id/payment-methods', (c) =>
    c.json([
      {
        id: 'credit-surcharge',
        locationId: c.req.param('id'),
        posPaymentMethodId: SURCHARGED,
        isEnabled: true,
        availableForTakeaway: true,
        availableForDelivery: true,
        surchargeEnabled: true,
        surchargeMode: 'FIXED',
        surchargeValue: SURCHARGE,
        surchargeApplication: 'POST_TAX',
        surchargeIsTaxable: false,
      },
    ]),
  );

  api.post('/pos-orders/:id/payment-surcharge', async (c) => {
    const order = orderNamed(service, c);
    const body = await readBody(c, z.strictObject({ paymentMethodId: z.string() }));
    if (!isOpen(order)) throw new Refusal(409, 'POS_ORDER_CLOSED', 'La orden está cerrada.');
    order.adjustments = order.adjustments.filter(({ reason }) => reason !== REASON);
    if (body.paymentMethodId === SURCHARGED) {
      order.adjustments.push({
        id: newId(),
        offlineId: null,
        orderItemId: null,
        type: 'SURCHARGE',
        mode: 'FIXED',
        value: SURCHARGE,
        reason: REASON,
        createdAt: service.clock.iso(),
      });
    }
    return c.json(changed(service, order));
  });
};
