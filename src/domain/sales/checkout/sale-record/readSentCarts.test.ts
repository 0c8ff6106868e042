/*
 * Checks how stored carts are restored: in full, reduced to what was sent, or not at all.
 */
import { readSentCarts } from './readSentCarts';
import { NOTHING_SENT } from './types';

const cart = { cartId: 'c1', tenantId: null, lines: [{ localId: 'l1', quantity: 2 }] };
const unknown = { ...NOTHING_SENT, standing: 'sent', hasSurcharge: true };

// One unreadable field costs all optional ones: the bad payment also drops orderId 'o1'.
it.each([
  ['that tells only what was sent', { carts: [cart] }, [{ ...unknown, ...cart }]],
  [
    'with all that is known',
    { carts: [{ ...NOTHING_SENT, ...cart, coupon: 'BOLDO10', due: 900 }], rounds: [] },
    [{ ...NOTHING_SENT, ...cart, coupon: 'BOLDO10', due: 900 }],
  ],
  [
    'with a payment that is none',
    { carts: [{ ...NOTHING_SENT, ...cart, orderId: 'o1', payment: { amount: '900' } }] },
    [{ ...unknown, ...cart }],
  ],
  ['without lines', { carts: [{ ...cart, lines: null }] }, undefined],
  ['that is no record', 'c1', undefined],
])('reads a record %s', (_case, stored, carts) => {
  // A null result becomes undefined here, which the last two cases expect.
  expect(readSentCarts(stored)?.carts).toEqual(carts);
});
