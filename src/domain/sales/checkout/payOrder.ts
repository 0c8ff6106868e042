import { formatCLP, toDecimal } from '@/core/money/money';
import { derivePaymentOfflineId } from '../offline-ids/offlineIds';
import { applyPaymentSurcharge } from '../payments/paymentQueries';
import type { CreatePaymentDto } from '../payments/types';
import type { PreparedOrder } from './prepareOrder';
import { SaleProblem } from './SaleProblem';
import { bearsUnpaidSurcharge, type SaleProgress } from './saleProgress';
import { payAndRemember } from './sentPayment';
import { fetchDue } from './serverOrder';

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
  if (sale.isPaid) return refuseSecondPayment(sale, tender);

  const amount = await amountFor(sale, orderId, tender);
  refuseShortCash(amount, tender);
  const dto = paymentOf(sale, orderId, tender, amount);
  sale.payment = dto;
  await payAndRemember({ sale, orderId }, dto, pay);
  sale.isPaid = true;
}

/** The payment before was thought to have failed, and the customer is about to pay in another way. */
function refuseSecondPayment(sale: SaleProgress, { methodId, giftCardCode }: Tender) {
  const { payment } = sale;
  const isSame =
    payment?.paymentMethodId === methodId && (payment.giftCardCode ?? '') === giftCardCode;
  if (!payment || isSame) return;
  sale.payment = null;
  throw new SaleProblem(
    'El cobro anterior sí entró: no recibas otro pago. Cobrá de nuevo para terminar la venta.',
  );
}

/** The server may want more than the screen could know. */
export function refuseShortCash(amount: number, { cash, tip }: Tender) {
  const due = toDecimal(amount).plus(tip).round();
  if (cash === 0 || due.lessThanOrEqualTo(cash)) return;
  throw new SaleProblem(
    `El total quedó en ${formatCLP(due)}. Revisá el efectivo y volvé a cobrar.`,
  );
}

async function amountFor(sale: SaleProgress, orderId: string, tender: Tender): Promise<number> {
  if (tender.surcharge > 0 || sale.hasSurcharge) {
    if (!sale.hasSurcharge) sale.dueWithoutSurcharge = sale.due;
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
  if (!bearsUnpaidSurcharge(sale) || !plainMethodId) return;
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
