/*
 * Turns an order's total and tax into the body of a request to issue, with the amounts as decimal
 * strings.
 */
import { toDecimal } from '@/core/money/money';
import type { PosOrder } from '@/domain/orders/types';

type Amounts = {
  netAmount: string;
  taxAmount: string;
  exemptAmount: string;
  totalAmount: string;
};

export type IssueDteDto = { docType: string; orderId: string } & Amounts;

/** The order's own tax counts, whatever its tax mode. */
export function buildDteAmounts({
  total,
  taxTotal,
}: Pick<PosOrder, 'total' | 'taxTotal'>): Amounts {
  // A missing tax counts as zero, so net equals total.
  const tax = toDecimal(taxTotal ?? '0');
  // Subtracting comes before rounding: 10.005 less 0.005 is net 10.00, though the tax alone
  // becomes 0.01.
  return {
    netAmount: toDecimal(total).minus(tax).toFixed(2),
    taxAmount: tax.toFixed(2),
    exemptAmount: '0',
    totalAmount: toDecimal(total).toFixed(2),
  };
}

export const buildIssueDteDto = (
  order: Pick<PosOrder, 'id' | 'total' | 'taxTotal'>,
  docType = 'BOLETA_ELECTRONICA',
): IssueDteDto => ({ docType, orderId: order.id, ...buildDteAmounts(order) });
