/*
 * Sets up deliveries for the tests by calling the demo server as the three people involved. The
 * till takes the order, the office publishes or assigns it, and the courier reports how it went.
 * Ordering answers the order's id, which publishing and assigning take; assigning answers the
 * delivery's id, which the courier's calls need.
 */
import { newId } from '#demo/engine/ids';
import { paymentMethodId, productId } from '#demo/seed/catalog';
import { memberId } from '#demo/seed/people';
import { SAMPLE_TILL } from '#demo/seed/tills';
import type { Demo } from '#demo/startDemo';
import { callsOf } from './sell';

/** The waiter, who takes orders to customers in the evening. */
export const COURIER = 'garzon@boldo.test';

/**
 * The fee is in pesos and comes on top of the portions: 3 portions with a fee of 2490 make 26.190.
 */
type Address = { address: string; fee: number; portions?: number; tillId?: string };

/** Orders that customers have phoned in: charquicán for $7.900, brought to their door. */
export async function startDeliveries(demo: Demo) {
  const [till, office, courier] = await Promise.all([
    callsOf(demo, 'caja@boldo.test'),
    callsOf(demo, 'duena@boldo.test'),
    callsOf(demo, COURIER),
  ]);
  return {
    async order({ address, fee, portions = 1, tillId = SAMPLE_TILL }: Address): Promise<string> {
      // A fresh offlineId each time keeps two equal orders apart.
      const { id } = await till('pos-orders/delivery', {
        sessionId: tillId,
        waiterId: memberId('caja@boldo.test'),
        channel: 'POS',
        diningMode: 'DELIVERY',
        deliveryAddress: address,
        deliveryFee: fee,
        offlineId: newId(),
        items: [{ productId: productId('Charquicán'), quantity: portions, unitPrice: '7900.00' }],
      });
      return id;
    },
    publish: (posOrderId: string) => office('delivery-assignments/publish', { posOrderId }),
    /** Answers the delivery's id. */
    async assign(posOrderId: string, courierId: string): Promise<string> {
      return (await office('delivery-assignments', { posOrderId, courierId })).id;
    },
    // DELIVERED is left out of the type because it needs a payment method, which deliver sends
    // along.
    step: (id: string, status: 'PICKED_UP' | 'EN_ROUTE' | 'FAILED') =>
      courier(`delivery-assignments/mine/${id}/status`, { status }, 'PATCH'),
    /** The customer pays at the door. */
    deliver: (id: string, paidWith = 'Efectivo') =>
      courier(
        `delivery-assignments/mine/${id}/status`,
        { status: 'DELIVERED', paymentMethodId: paymentMethodId(paidWith) },
        'PATCH',
      ),
  };
}
