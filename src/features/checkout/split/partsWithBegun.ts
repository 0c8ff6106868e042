import { cashDue } from '@/domain/sales/payments/cashReceived';
import { baseOfPayment } from '@/domain/sales/payments/surcharges';
import { detailsOf } from '@/domain/sales/payments/tender/paymentDetails';
import type {
  CreatePaymentDto,
  OrderPayment,
  SplitLine,
  SurchargeConfig,
  SurchargeMap,
} from '@/domain/sales/payments/types';
import { fallenTo } from './splitTotals';

type Shared = { total: number; surcharges: SurchargeMap };

/**
 * Only for `begunPaymentsCount`: the parts with a payment among them that was begun, and that the service takes no
 * other one for. It goes on as it was sent: typed anew, it would have another tip, or lack some centavos. Null where it
 * has no place among them.
 */
export function partsWithBegun(
  payment: OrderPayment,
  { total, surcharges }: Shared,
  lines: readonly SplitLine[],
): SplitLine[] | null {
  const begun = begunPart(payment, surcharges.get(payment.paymentMethodId));
  const parts = [...lines.filter(({ sent }) => sent), begun];
  const left = parts.reduce((rest, { amount }) => rest - Number(amount), total);
  if (left <= -1) return null;
  return fallenTo(total, [...parts, ...lines.filter(({ sent }) => !sent)]).filter(
    ({ amount }) => amount !== '0',
  );
}

function begunPart(payment: OrderPayment, surcharge?: SurchargeConfig): SplitLine {
  const { id, offlineId, paymentMethodId, tip } = payment;
  const amount = Number(payment.amount);
  const sent: CreatePaymentDto & { paymentId: string } = {
    ...detailsOf(payment),
    paymentMethodId,
    amount,
    tip: Number(tip ?? 0),
    offlineId: offlineId ?? id,
    paymentId: id,
  };
  const fixed = surcharge?.mode === 'FIXED' ? surcharge.value : 0;
  // Parts are without what their tender costs extra.
  const base = Math.max(0, baseOfPayment(amount, surcharge) - fixed);
  return { id, methodId: paymentMethodId, amount: cashDue(base).toFixed(0), sent };
}
