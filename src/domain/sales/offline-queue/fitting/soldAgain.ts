import { toDecimal } from '@/core/money/money';
import { derivePaymentOfflineId } from '@/core/offline-ids/offlineIds';
import { ALREADY_SERVED } from '@/domain/orders/alreadyServed';
import { unitsOf } from '../../cart/linesLeft';
import { FRESH, isStuck, type QueuedSale } from '../storage/queuedSale';

/** The other order of a sale that was first sent as `offlineId`. */
export const bookedAgainAs = (offlineId: string) => derivePaymentOfflineId(offlineId, 'again');

/**
 * Its order takes no money any more, so it gets another one, for what is left to book. The earlier one is
 * cancelled where it is still open.
 */
export function soldAgain(sale: QueuedSale): QueuedSale {
  const { order, payments, replaced = [], isJoined } = sale;
  if (!order) return sale;
  const { tableId, offlineId: earlierId, ...known } = order;
  const offlineId = bookedAgainAs(earlierId);
  return {
    ...sale,
    ...FRESH,
    order: { ...known, offlineId, notes: ALREADY_SERVED },
    orderId: undefined,
    isJoined: undefined,
    // That of the other guests at the table stays.
    replaced: isJoined
      ? replaced
      : [
          ...replaced,
          {
            id: earlierId,
            orderId: sale.orderId,
            units: unitsOf(order.items),
            ...(isStuck(sale) && { isStuck: true }),
          },
        ],
    plainMethodId: undefined,
    nameBefore: undefined,
    adjustments: [],
    total: payments.reduce((sum, { amount }) => sum.plus(amount), toDecimal(0)).toNumber(),
    payments: payments.map(({ paymentId, insteadOf, ...payment }) => ({
      ...payment,
      offlineId: derivePaymentOfflineId(payment.offlineId, 'again'),
    })),
  };
}
