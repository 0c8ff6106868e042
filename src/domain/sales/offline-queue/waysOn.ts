import { toDecimal } from '@/core/money/money';
import { derivePaymentOfflineId } from '../offline-ids/offlineIds';
import { FRESH, type QueuedSale } from './queuedSale';
import type { SaleChange } from './syncStore';

/*
 * What people can decide about a sale that can't go up as it is. Its money stays what it was.
 */

/** Somebody else answers for its money, in a till of their own. */
export const takenOver =
  (takenBy: NonNullable<QueuedSale['takenBy']>, tillId: string): SaleChange =>
  (sale) => ({
    ...sale,
    ...FRESH,
    takenBy,
    order: sale.order && { ...sale.order, sessionId: tillId },
    drawer: sale.drawer && { ...sale.drawer, tillId },
  });

/** Takes the place of the tenders that the branch has stopped taking. */
export const paidWith =
  (methodId: string, name: string, offeredIds: readonly string[]): SaleChange =>
  (sale) => ({
    ...sale,
    ...FRESH,
    shown: sale.shown && { ...sale.shown, tenders: { ...sale.shown.tenders, [methodId]: name } },
    payments: sale.payments.map((payment) =>
      offeredIds.includes(payment.paymentMethodId)
        ? payment
        : { ...payment, paymentMethodId: methodId },
    ),
  });

/**
 * Its order takes no money any more, so it gets another one, for what is left to book. The earlier one is
 * cancelled where it is still open.
 */
export const soldAgain: SaleChange = (sale) => {
  const { order, payments, replaced = [] } = sale;
  if (!order) return sale;
  const { tableId, offlineId: earlierId, ...known } = order;
  const offlineId = derivePaymentOfflineId(earlierId, 'again');
  return {
    ...sale,
    ...FRESH,
    order: { ...known, offlineId, notes: ALREADY_SERVED },
    orderId: undefined,
    replaced: [...replaced, { id: earlierId, orderId: sale.orderId }],
    plainMethodId: undefined,
    nameBefore: undefined,
    adjustments: [],
    total: payments.reduce((sum, { amount }) => sum.plus(amount), toDecimal(0)).toNumber(),
    payments: payments.map(({ paymentId, insteadOf, ...payment }) => ({
      ...payment,
      offlineId: derivePaymentOfflineId(payment.offlineId, 'again'),
    })),
  };
};

/** For the kitchen, which gets the order like a new one. */
const ALREADY_SERVED = 'Ya se sirvió: no preparar';
