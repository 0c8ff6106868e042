import { formatCLP, toDecimal } from '@/core/money/money';
import { balanceDue } from '@/domain/orders/orderActions';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import type { runOfflineSplit } from '@/domain/sales/checkout/offlineCheckout';
import type { Pay } from '@/domain/sales/checkout/payOrder';
import type { PreparedOrder } from '@/domain/sales/checkout/prepareOrder';
import { SaleProblem } from '@/domain/sales/checkout/SaleProblem';
import { noteSale, type SaleProgress } from '@/domain/sales/checkout/saleProgress';
import {
  type PaymentFate,
  payAndRemember,
  whatBecameOf,
} from '@/domain/sales/checkout/sentPayment';
import { derivePaymentOfflineId } from '@/domain/sales/offline-ids/offlineIds';
import { applyPaymentSurchargeLines } from '@/domain/sales/payments/paymentQueries';
import { reconcileSplitLines, toSplitPaymentPayload } from '@/domain/sales/payments/splitLines';
import type {
  CreatePaymentDto,
  SplitLine,
  SplitPaymentLine,
  SurchargeMap,
} from '@/domain/sales/payments/types';
import { shareTip } from './shareTip';
import { isGiftCardLine, paymentOfLine, type TenderTypes } from './splitLine';

export type Split = {
  lines: readonly SplitLine[];
  /** What the lines share out, without surcharges and tip. */
  total: number;
  /** What the cashier saw on the button, without the tip. */
  shownTotal: number;
  tip: number;
  types: TenderTypes;
  surcharges: SurchargeMap;
  /** Of the gift cards that were looked up, by their codes. */
  balances: ReadonlyMap<string, number>;
};

/** Pays the order in parts, one after the other. Those that an earlier attempt sent stay as they are. */
export async function paySplit(prepared: PreparedOrder, entered: Split, pay: Pay) {
  const { sale, orderId } = prepared;
  if (sale.isPaid) return;

  sale.parts = entered.lines;
  await recallGiftCards(prepared, entered.types);
  const split = { ...entered, lines: sale.parts };
  const payments = shareTip(await fitToOrder(prepared, split), split);
  for (const payment of payments) {
    const line = split.lines.find(({ id }) => id === payment.offlineId);
    if (line?.isPaid) continue;
    const dto = line?.sent ?? paymentOf(orderId, payment);
    notePart(sale, payment.offlineId, { sent: dto });
    try {
      await payAndRemember(prepared, dto, pay);
    } catch (error) {
      notePart(sale, payment.offlineId, await whatBecameOf(dto, orderId, error));
      throw error;
    }
    notePart(sale, payment.offlineId, { sent: dto, isPaid: true });
    sale.isPartPaid = true;
    if (sale.due !== null) sale.due = toDecimal(sale.due).minus(dto.amount).toNumber();
  }
  sale.isPaid = true;
}

const notePart = (sale: SaleProgress, id: string, { sent, isPaid }: PaymentFate) =>
  noteSale(sale, {
    parts: sale.parts.map((line) => (line.id === id ? { ...line, sent, isPaid } : line)),
  });

/** The device doesn't keep their codes, so that after a restart none can be sent again as it was. */
async function recallGiftCards({ sale, orderId }: PreparedOrder, types: TenderTypes) {
  for (const line of sale.parts) {
    const { id, sent, isPaid } = line;
    if (!sent || isPaid || sent.giftCardCode || !isGiftCardLine(line, types)) continue;
    const fate = await whatBecameOf(sent, orderId);
    notePart(sale, id, fate);
    if (!fate.sent) {
      throw new SaleProblem(
        'La gift card no alcanzó a pagar su parte. Ingresá de nuevo su código.',
      );
    }
  }
}

async function fitToOrder(
  { sale, orderId }: PreparedOrder,
  { lines, total, shownTotal, types, surcharges }: Split,
): Promise<SplitPaymentLine[]> {
  // Nobody bears a surcharge for more than they pay.
  const bases = reconcileSplitLines(
    lines.map((line) => paymentOfLine(line, types)),
    total,
  );
  let surchargeAmounts: (string | number)[] = [];
  if (sale.hasSurcharge || bases.some(({ paymentMethodId }) => surcharges.has(paymentMethodId))) {
    sale.hasSurcharge = true;
    sale.due = null;
    const asked = bases.map(({ paymentMethodId, amount }) => ({
      paymentMethodId,
      baseAmount: amount,
    }));
    const ask = () => applyPaymentSurchargeLines(orderId, asked);
    // Only the answer tells whose surcharge it is, so a lost one is asked for again. After a refusal
    // the order's total tells what there is to pay.
    const answer = await ask()
      .catch(ask)
      .catch(() => null);
    surchargeAmounts = answer?.lines.map(({ surchargeAmount }) => surchargeAmount) ?? [];
  }
  const order = await fetchOrderById(orderId).catch(() => {
    throw new SaleProblem('No se pudo procesar el pago dividido.');
  });
  sale.due = balanceDue(order.total, order.amountPaid);

  const sentOf = (lineId: string) => lines.find(({ id }) => id === lineId)?.sent;
  const fitted = reconcileSplitLines(
    bases.map((payment, index) => {
      const sent = sentOf(payment.offlineId);
      if (sent) return { ...payment, amount: sent.amount, fixedAmount: true };
      const surcharge = Number(surchargeAmounts[index] ?? 0);
      return { ...payment, amount: payment.amount + surcharge };
    }),
    Number(order.total),
  );
  refuseMore(Number(order.total), Math.min(shownTotal, sumOf(fitted)));
  return fitted;
}

const sumOf = (payments: readonly SplitPaymentLine[]) =>
  payments.reduce((sum, { amount }) => sum + amount, 0);

/** The customers have agreed to what was on the screen, and a gift card never pays more than that. */
function refuseMore(total: number, agreed: number) {
  if (total - agreed < 1) return;
  throw new SaleProblem(
    `El total quedó en ${formatCLP(total)}. Repartí la diferencia y volvé a cobrar.`,
  );
}

function paymentOf(orderId: string, payment: SplitPaymentLine): CreatePaymentDto {
  const { offlineId: lineId, paymentMethodId, amount, tip, giftCardCode } = payment;
  // The same payment has the same id; a line that was changed after a refusal makes another one.
  const attempt = [lineId, paymentMethodId, amount, tip, giftCardCode].join();
  return {
    ...toSplitPaymentPayload(payment),
    offlineId: derivePaymentOfflineId(orderId, `split-${attempt}`),
  };
}

type OpenLine = Parameters<typeof runOfflineSplit>[0][number];

/** What is left to pay without network, made to add up to `due` where the server has said that. */
export function openParts(
  { lines, types }: Pick<Split, 'lines' | 'types'>,
  due: number | null,
): OpenLine[] {
  const open = lines.filter(({ isPaid }) => !isPaid);
  const payments = open.map((line) => ({
    ...paymentOfLine(line, types),
    amount: line.sent?.amount ?? Number(line.amount),
  }));
  const fitted = due === null ? payments : reconcileSplitLines(payments, due);
  return fitted.map(({ paymentMethodId, amount, offlineId: lineId }) => ({
    paymentMethodId,
    amount,
    lineId,
    paymentOfflineId: open.find(({ id }) => id === lineId)?.sent?.offlineId,
  }));
}
