import { productId } from '#demo/seed/catalog';
import { memberId } from '#demo/seed/people';
import { SAMPLE_TILL } from '#demo/seed/tills';
import { apiClient } from '@/core/api/apiClient';

/** An espresso that somebody has phoned in, for $4.490 with its trip. */
export const placeDelivery = () =>
  apiClient
    .post('pos-orders/delivery', {
      json: {
        sessionId: SAMPLE_TILL,
        waiterId: memberId('caja@boldo.test'),
        channel: 'POS',
        diningMode: 'DELIVERY',
        deliveryAddress: 'Merced 480',
        deliveryFee: 2500,
        offlineId: 'sale-1',
        items: [{ productId: productId('Espresso'), quantity: 1, unitPrice: '1990.00' }],
      },
    })
    .json<{ id: string }>();
