import { toDecimal } from '@/core/money/money';
import { balanceDue, isChargeable } from '@/domain/orders/orderActions';
import type { PosOrder } from '@/domain/orders/types';

/** A paid order stays open while the kitchen has it. */
export const owedOrders = (orders: readonly PosOrder[]) =>
  orders.filter(({ status, total, amountPaid }) => isChargeable(status, total, amountPaid));

/** What is left to pay. */
export const computeAccountTotal = (orders: readonly PosOrder[]) =>
  owedOrders(orders)
    .reduce((sum, { total, amountPaid }) => sum.plus(balanceDue(total, amountPaid)), toDecimal(0))
    .toNumber();
