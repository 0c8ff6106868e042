import type { PosOrder } from '@/domain/orders/types';
import { isPending } from '../order-splits/splitPayments';
import type { OrderSplit } from '../order-splits/types';
import { withoutUnpaidSurcharge } from './withoutUnpaidSurcharge';
import { withPromotions } from './withPromotions';

/**
 * An account as somebody is about to pay it: with the promotions in force, and without the surcharge of a
 * payment that nobody made. Who only looks at it leaves that surcharge alone: a colleague may be charging it.
 */
export async function pricedForCharge(
  order: PosOrder,
  splits: readonly Pick<OrderSplit, 'status'>[],
): Promise<PosOrder> {
  // The parts come to the total that it had when it was divided.
  if (splits.some(isPending)) return order;
  return withPromotions(await withoutUnpaidSurcharge(order), splits);
}
