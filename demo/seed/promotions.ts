/*
 * Seeds one promotion of ten percent off the order for the restaurant, and the code BOLDO10 that
 * leads to it. Both records go straight into `state`.
 */
import { idOf } from '../engine/ids';
import { put, type State } from '../state';
import { RESTAURANT } from './businesses';

/** Nothing is taken off by itself, so that a sale costs what its lines say. */
export function addPromotions(state: State): void {
  // Kept in a variable because the code's record below has to name the same promotion.
  const id = idOf('promotion vecinos');
  put(state.promotions, {
    id,
    tenantId: RESTAURANT,
    name: 'Vecinos del barrio',
    description: null,
    type: 'ORDER_DISCOUNT',
    priority: 100,
    isActive: true,
    salesChannel: 'BOTH',
    startsAt: null,
    endsAt: null,
    stackable: true,
    exclusiveGroup: null,
    conditions: {},
    rewards: { discountType: 'PERCENT', discountValue: 10 },
    deletedAt: null,
  });
  // Tied to the promotion only through `promotionId`; the code itself holds no discount.
  put(state.promotionCodes, {
    id: idOf('code BOLDO10'),
    tenantId: RESTAURANT,
    promotionId: id,
    code: 'BOLDO10',
    maxUses: null,
    maxUsesPerCustomer: null,
    validFrom: null,
    validTo: null,
    isActive: true,
    deletedAt: null,
  });
}
