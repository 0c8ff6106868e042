import { whatBecameOf } from '@/domain/sales/checkout/payment/whatBecameOf';
import { keepSale, noteSale } from '@/domain/sales/checkout/sale-record/noteSale';
import type {
  PaymentFate,
  PlacedSale,
  SaleProgress,
} from '@/domain/sales/checkout/sale-record/types';
import type { SplitLine } from '@/domain/sales/payments/types';

export function notePart(sale: SaleProgress, id: string, fate: PaymentFate) {
  noteSale(sale, 'partAnswered', id, fate);
  keepSale(sale);
}

/** Whether it was paid by the tender that the cashier has in sight. */
export const isPaidAsShown = ({ isPaid, sent, methodId }: SplitLine) =>
  isPaid === true && sent?.paymentMethodId === methodId;

/** Whether something was sent that these parts don't repeat: one payment of everything, or another tender. */
export const isPaidAnew = (
  { payment, paymentOfflineId }: SaleProgress,
  lines: readonly SplitLine[],
) =>
  payment?.offlineId === paymentOfflineId ||
  lines.some(({ sent, earlier, isPaid, methodId }) => {
    const last = sent ?? earlier;
    return last && !isPaid && last.paymentMethodId !== methodId;
  });

/** Finds out which parts were paid by a payment that nobody has heard of. Answers those. */
export async function hearOfParts(sale: PlacedSale) {
  const paid: string[] = [];
  for (const { id, sent, isPaid, earlier } of sale.parts) {
    const last = sent ?? earlier;
    if (!last || isPaid) continue;
    const fate = await whatBecameOf(last, sale.orderId);
    if (!sent && !fate.isPaid) continue;
    notePart(sale, id, fate);
    if (fate.isPaid) paid.push(id);
  }
  return paid;
}
