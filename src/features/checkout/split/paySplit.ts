import { formatCLP, toDecimal } from '@/core/money/money';
import { balanceDue } from '@/domain/orders/orderActions';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import type { OfflineSplit } from '@/domain/sales/checkout/offlineCheckout';
import { refuseOtherTotal } from '@/domain/sales/checkout/otherTotal';
import { type Pay, tellThatPaid } from '@/domain/sales/checkout/payOrder';
import type { PreparedOrder } from '@/domain/sales/checkout/prepareOrder';
import { SaleProblem } from '@/domain/sales/checkout/SaleProblem';
import { noteSale, type SaleProgress } from '@/domain/sales/checkout/saleProgress';
import {
  type PaymentFate,
  payAndRemember,
  whatBecameOf,
} from '@/domain/sales/checkout/sentPayment';
import { paymentBody, paymentOfflineId } from '@/domain/sales/payments/paymentBody';
import { applyPaymentSurchargeLines } from '@/domain/sales/payments/paymentQueries';
import { reconcileSplitLines } from '@/domain/sales/payments/splitLines';
import { computeSplitSurcharges } from '@/domain/sales/payments/surcharges';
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
  if (sale.isPaid) return refuseSecondPayment(prepared, entered.lines);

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

/** Whatever has paid the rest, the customer may be about to pay it once more. */
async function refuseSecondPayment({ sale, orderId }: PreparedOrder, lines: Split['lines']) {
  for (const { id, sent, isPaid } of sale.parts) {
    if (sent && !isPaid) notePart(sale, id, await whatBecameOf(sent, orderId));
  }
  if (sale.parts.length > 0 && sale.parts.every(({ isPaid }) => isPaid)) return;
  // Told once, the next press ends the sale.
  noteSale(sale, { parts: lines.map((line) => ({ ...line, isPaid: true })) });
  tellThatPaid(sale);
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
  { lines, total, shownTotal, tip, types, surcharges }: Split,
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
  const shown = { amount: shownTotal, surcharge: shownTotal - total, tip };
  refuseOtherTotal(Number(order.total), total, shown);
  refuseMore(Number(order.total), sumOf(fitted));
  return fitted;
}

const sumOf = (payments: readonly SplitPaymentLine[]) =>
  payments.reduce((sum, { amount }) => sum + amount, 0);

/** A gift card never pays more than was agreed. */
function refuseMore(total: number, agreed: number) {
  if (total - agreed < 1) return;
  throw new SaleProblem(
    `El total quedó en ${formatCLP(total)}. Repartí la diferencia y volvé a cobrar.`,
  );
}

function paymentOf(orderId: string, payment: SplitPaymentLine): CreatePaymentDto {
  const { offlineId: lineId, paymentMethodId: methodId } = payment;
  const body = paymentBody('split', { ...payment, methodId });
  // A line that was changed after a refusal makes another payment.
  return { ...body, offlineId: paymentOfflineId(orderId, `split-${lineId}`, body) };
}

/** What is left to pay without network, with the surcharges that this device expects. */
export function openParts({
  lines,
  types,
  surcharges,
  total,
}: Pick<Split, 'lines' | 'types' | 'surcharges' | 'total'>): Omit<OfflineSplit, 'tip'> {
  const lineOf = ({ offlineId }: SplitPaymentLine) => lines.find(({ id }) => id === offlineId);
  const bases = reconcileSplitLines(
    lines.map((line) => paymentOfLine(line, types)),
    total,
  );
  const typed = bases.map((base) => ({
    methodId: base.paymentMethodId,
    amount: String(base.amount),
  }));
  const { perLine } = computeSplitSurcharges(typed, surcharges);
  const open = bases
    .map((base, index) => ({ ...base, surcharge: perLine[index] ?? 0 }))
    .filter((base) => !lineOf(base)?.isPaid);
  return {
    parts: open.map((base) => ({
      lineId: base.offlineId,
      methodId: base.paymentMethodId,
      amount: lineOf(base)?.sent?.amount ?? base.amount + base.surcharge,
      paymentOfflineId: lineOf(base)?.sent?.offlineId,
    })),
    surcharge: open.reduce((sum, { surcharge }) => sum + surcharge, 0),
    received: sumOf(lines.flatMap(({ isPaid, sent }) => (isPaid && sent ? [sent] : []))),
  };
}
