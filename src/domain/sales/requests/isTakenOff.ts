import { toDecimal } from '@/core/money/money';
import type { PosOrder } from '@/domain/orders/types';
import { refusalOf } from './refusal';
import type { SendRequest } from './serverRecords';

type Asked = {
  /** What had come off the order before it was first asked for. */
  before: number;
  /** The sum that it takes off; 0 where only the server knows. */
  amount: number;
};

/**
 * Whether an order has a discount, or a coupon, that is refused. The server takes each of them once, and the answer to
 * an earlier try may have got lost.
 */
export async function isTakenOff(
  request: SendRequest,
  refusal: unknown,
  orderId: string,
  { before, amount }: Asked,
): Promise<boolean> {
  const { isUnjudged, isRepeated } = refusalOf(refusal);
  if (isUnjudged || isRepeated) return isRepeated;
  const { discountTotal } = (await request(`pos-orders/${orderId}`, 'GET')) as PosOrder;
  const grown = toDecimal(Number(discountTotal)).minus(before);
  // There are no coins below one peso.
  return grown.greaterThan(0) && grown.plus(1).greaterThan(amount);
}
