import { formatCLP, toDecimal } from '@/core/money/money';
import { derivePaymentOfflineId } from '@/domain/offline-ids/offlineIds';
import { applyPaymentSurcharge } from '@/domain/payments/paymentQueries';
import type { CreatePaymentDto } from '@/domain/payments/types';
import type { PreparedOrder } from './prepareOrder';
import { SaleProblem } from './SaleProblem';
import type { SaleProgress } from './saleProgress';
import { fetchDue, readAgain } from './serverOrder';

export type Tender = {
  methodId: string;
  /** As this device computes it. Online, the server does. */
  surcharge: number;
  tip: number;
  /** What the customer handed over; 0 when that isn't known, or no cash. */
  cash: number;
  isGiftCard: boolean;
  giftCardCode: string;
  reference: string;
};

export type Pay = (payment: { orderId: string; dto: CreatePaymentDto }) => Promise<unknown>;

/** Pays what the server asks for, which may be more than the screen could know. */
export async function payOrder({ sale, orderId }: PreparedOrder, tender: Tender, pay: Pay) {
  // Whatever became of the last attempt's answer, the money may be in.
  if (sale.paymentOfflineId) await readAgain(sale, orderId);
  if (sale.isPaid) return;

  const amount = await amountFor(sale, orderId, tender);
  const due = toDecimal(amount).plus(tender.tip).round();
  if (tender.cash > 0 && due.greaterThan(tender.cash)) {
    throw new SaleProblem(
      `El total quedó en ${formatCLP(due)}. Revisá el efectivo y volvé a cobrar.`,
    );
  }
  const dto = paymentOf(sale, orderId, tender, amount);
  sale.paymentOfflineId = dto.offlineId;
  await pay({ orderId, dto });
  sale.isPaid = true;
}

async function amountFor(sale: SaleProgress, orderId: string, tender: Tender): Promise<number> {
  if (tender.surcharge > 0 || sale.hasSurcharge) {
    sale.hasSurcharge = true;
    sale.due = null;
    // Refused or unanswered: the order's total tells what came of it.
    await applyPaymentSurcharge(orderId, tender.methodId).catch(() => undefined);
  }
  sale.due ??= await fetchDue(orderId);
  return sale.due;
}

/** Whoever pays a saved tab later may choose another tender. */
export async function removeSurcharge({ sale, orderId }: PreparedOrder, plainMethodId?: string) {
  if (!sale.hasSurcharge || !plainMethodId) return;
  await applyPaymentSurcharge(orderId, plainMethodId).catch(() => undefined);
}

function paymentOf(
  { cartId }: SaleProgress,
  orderId: string,
  { methodId, tip, cash, giftCardCode, reference }: Tender,
  amount: number,
): CreatePaymentDto {
  // The same payment has the same id, even after a restart; another tender or amount is another one.
  const attempt = [cartId, methodId, amount, tip, giftCardCode].join();
  return {
    paymentMethodId: methodId,
    amount,
    offlineId: derivePaymentOfflineId(orderId, `pay-${attempt}`),
    ...(tip > 0 && { tip }),
    ...(cash > amount && { amountTendered: cash }),
    ...(giftCardCode && { giftCardCode }),
    ...(reference && { reference }),
  };
}
