import { z } from 'zod';
import { addCollection } from '../engine/collection';
import type { Flow } from '../engine/service';
import type { PaymentMethod } from '../records/catalog';

/** The tenders of the business. */
export const paymentMethods: Flow = (api, service) => {
  addCollection<PaymentMethod>(api, service, {
    path: 'pos-payment-methods',
    what: 'el método de pago',
    rows: (state) => state.paymentMethods,
    body: z.strictObject({
      name: z.string().min(1),
      type: z.enum(['CASH', 'CARD', 'DIGITAL_WALLET', 'TRANSFER', 'GIFT_CARD', 'ONLINE', 'OTHER']),
      isActive: z.boolean().optional(),
    }),
    defaults: () => ({ name: '', type: 'OTHER', isActive: true }),
    ignored: ['locationId'],
    may: { create: 'SETTINGS_PAYMENT_METHODS_EDIT', change: 'SETTINGS_PAYMENT_METHODS_EDIT' },
  });
};
