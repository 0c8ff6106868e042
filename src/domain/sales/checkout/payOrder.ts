import { formatCLP, toDecimal } from '@/core/money/money';
import { orderPath } from '@/domain/orders/ordersApi';
import { findPayment } from '../offline-queue/serverRecords';
import { AlreadyPaid } from '../payments/AlreadyPaid';
import { paymentBody, paymentOfflineId } from '../payments/paymentBody';
import { applyPaymentSurcharge } from '../payments/paymentQueries';
import type { OrderPaymentInput } from '../payments/useProcessPayment';
import type { PreparedOrder } from './prepareOrder';
import { SaleProblem } from './SaleProblem';
import { bearsUnpaidSurcharge, type SaleProgress } from './saleProgress';
import { payAndRemember } from './sentPayment';
import { fetchDue, send } from './serverOrder';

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

export type Pay = (payment: OrderPaymentInput) => Promise<unknown>;

/** Pays what the server asks for, which may be more than the screen could know. */
export async function payOrder({ sale, orderId }: PreparedOrder, tender: Tender, pay: Pay) {
  if (sale.isPaid) return refuseSecondPayment(sale, orderId, tender);

  const amount = await amountFor(sale, orderId, tender);
  refuseShortCash(amount, tender);
  const body = paymentBody('cart', { ...tender, amount });
  const dto = { ...body, offlineId: paymentOfflineId(orderId, `pay-${sale.cartId}`, body) };
  sale.payment = dto;
  await payAndRemember({ sale, orderId }, dto, pay).catch((error) => {
    if (error instanceof AlreadyPaid) tellThatPaid(sale);
    throw error;
  });
  sale.isPaid = true;
}

/** Whatever has paid the order, the customer may be about to pay it once more. */
async function refuseSecondPayment(
  sale: SaleProgress,
  orderId: string,
  { methodId, giftCardCode }: Tender,
) {
  const { payment } = sale;
  if (!payment) return;
  const isSame =
    payment.paymentMethodId === methodId && (payment.giftCardCode ?? '') === giftCardCode;
  const own = isSame ? await findPayment(send, orderPath(orderId, 'payments'), payment) : null;
  if (!own?.isCertain) tellThatPaid(sale);
}

function tellThatPaid(sale: SaleProgress): never {
  sale.payment = null;
  throw new SaleProblem(
    'Esta venta ya figura pagada: no recibas otro pago. Cobrá de nuevo para terminarla.',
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
