import { formatCLP, toDecimal } from '@/core/money/money';
import { balanceDue, isPaid } from '@/domain/orders/orderActions';
import { fetchOrderById, orderPath } from '@/domain/orders/ordersApi';
import { refuseOtherTotal } from '@/domain/sales/checkout/payment/refuseOtherTotal';
import { noteSale } from '@/domain/sales/checkout/sale-record/noteSale';
import { rememberSent } from '@/domain/sales/checkout/sale-record/storeBeforeSending';
import type { PlacedSale } from '@/domain/sales/checkout/sale-record/types';
import { applyPaymentSurchargeLines } from '@/domain/sales/payments/paymentQueries';
import { reconcileSplitLines } from '@/domain/sales/payments/splitLines';
import type { SplitLine, SplitPaymentLine, SurchargeMap } from '@/domain/sales/payments/types';
import { send } from '@/domain/sales/requests/send';
import { sumPaidElsewhere } from '@/domain/sales/requests/serverRecords';
import { SaleProblem } from '@/domain/sales/SaleProblem';
import { hearOfParts, isPaidAsShown } from './sentParts';
import { basesOf, type TenderTypes } from './splitLine';
import { withLastCentavos } from './withLastCentavos';

export type Split = {
  lines: readonly SplitLine[];
  /** What the lines share out, without surcharges and tip. */
  total: number;
  /** What the cashier saw on the button, without the tip. */
  shownTotal: number;
  tip: number;
  types: TenderTypes;
  surcharges: SurchargeMap;
  /** What the cashier saw of them, by the ids of the lines. */
  shownSurcharges: ReadonlyMap<string, number>;
  /** Of the gift cards that were looked up, by their codes. */
  balances: ReadonlyMap<string, number>;
};

/** The parts as payments that come to what the server asks for; null when it asks for nothing more. */
export async function fitToOrder(
  sale: PlacedSale,
  { total, shownTotal, tip, types, surcharges, balances }: Omit<Split, 'lines'>,
): Promise<readonly SplitPaymentLine[] | null> {
  const { orderId, paidBefore } = sale;
  // Nobody bears a surcharge for more than they pay.
  const bases = basesOf(sale.parts, total, types);
  const costsExtra =
    sale.hasSurcharge || bases.some(({ paymentMethodId }) => surcharges.has(paymentMethodId));
  if (costsExtra) {
    noteSale(sale, 'surchargeAsked');
    await rememberSent(sale);
  }
  const surchargeAmounts = costsExtra ? await askForSurcharges(orderId, bases) : [];
  const order = await fetchOrderById(orderId);
  const open = balanceDue(order.total, order.amountPaid);
  noteSale(sale, 'totalRead', open);
  if (isPaid(order) || isOnlySurcharge(sale, open, surchargeAmounts)) return null;
  if (surchargeAmounts) noteOpenSurcharges(sale, bases, surchargeAmounts);

  const elsewhere = await paidElsewhere(sale, Number(order.amountPaid ?? 0) - paidBefore);
  noteSale(sale, 'partsReturned', Math.max(0, -elsewhere));
  const due = toDecimal(order.total).minus(paidBefore).minus(elsewhere).toNumber();
  const sentOf = (lineId: string) => sale.parts.find(({ id }) => id === lineId)?.sent;
  const agreed = bases.map((payment, index) => {
    const sent = sentOf(payment.offlineId);
    if (sent) return { ...payment, amount: sent.amount, fixedAmount: true as const };
    return { ...payment, amount: payment.amount + (surchargeAmounts?.[index] ?? 0) };
  });
  const isSent = (lineId: string) => sentOf(lineId) !== undefined;
  const fitted = withLastCentavos(reconcileSplitLines(agreed, due), due, { isSent, balances });
  const base = surchargeAmounts && toDecimal(due).minus(sumOf(surchargeAmounts)).toNumber();
  const onScreen = { amount: shownTotal, surcharge: shownTotal - total, tip };
  refuseOtherTotal(due, base ?? total, onScreen, surchargesOf(fitted, bases), -elsewhere);
  refuseMore(due, sumOf(fitted.map(({ amount }) => amount)));
  await giveUpLarger(sale, fitted);
  return fitted;
}

/**
 * A part without an answer was sent when there was more to pay, as before a coupon. Unless the money is in, another
 * payment takes its place.
 */
async function giveUpLarger(sale: PlacedSale, fitted: readonly SplitPaymentLine[]) {
  const amountOf = (id: string) => fitted.find(({ offlineId }) => offlineId === id)?.amount ?? 0;
  const larger = sale.parts.filter(
    ({ id, sent, isPaid }) => sent && !isPaid && sent.amount - amountOf(id) >= 1,
  );
  if (larger.length === 0) return;
  await hearOfParts(sale);
  if (!sale.parts.some(({ id, sent }) => !sent && larger.some((part) => part.id === id))) return;
  throw new SaleProblem(
    'El total bajó, y el cobro sin respuesta no entró. Revisá lo que paga cada parte y cobrá de nuevo.',
  );
}

/** Somebody else has paid the account while these tenders were being surcharged. */
const isOnlySurcharge = (sale: PlacedSale, open: number, surcharges: readonly number[] | null) =>
  sale.isAccount &&
  !sale.parts.some(({ isPaid: isPaidHere }) => isPaidHere) &&
  surcharges !== null &&
  open - sumOf(surcharges) < 1;

/** One for each payment; null when the server refuses, and the order's total tells what there is to pay. */
async function askForSurcharges(orderId: string, bases: readonly SplitPaymentLine[]) {
  const asked = bases.map(({ paymentMethodId, amount }) => ({
    paymentMethodId,
    baseAmount: amount,
  }));
  const answer = await applyPaymentSurchargeLines(orderId, asked).catch(() => null);
  return answer?.lines.map(({ surchargeAmount }) => Number(surchargeAmount)) ?? null;
}

/** What is due without them, for whoever goes on with other tenders and without network. */
function noteOpenSurcharges(
  sale: PlacedSale,
  bases: readonly SplitPaymentLine[],
  surcharges: readonly number[],
) {
  const partOf = (index: number) => sale.parts.find(({ id }) => id === bases[index]?.offlineId);
  // Whether such a part is still due, nobody knows.
  if (sale.parts.some(({ sent, isPaid }) => sent && !isPaid)) return;
  noteSale(sale, 'surchargeKnown', sumOf(surcharges.filter((_, index) => !partOf(index)?.isPaid)));
}

/**
 * What others have paid of the order, which these parts need not come to any more. Less than nothing where a part that
 * was paid got money back, which is owed again.
 */
async function paidElsewhere(sale: PlacedSale, received: number) {
  const unexplained = (isOwn: (line: SplitLine) => unknown) =>
    received - sumOf(sale.parts.map((line) => (isOwn(line) ? (line.sent?.amount ?? 0) : 0)));
  const known = unexplained((line) => line.isPaid);
  if (known < 1) return known > -1 ? 0 : known;
  const heardOf = await hearOfParts(sale);
  // The customer is about to pay it once more, by another tender.
  if (!sale.parts.filter(({ id }) => heardOf.includes(id)).every(isPaidAsShown)) {
    throw new SaleProblem('Un cobro anterior sí entró. Revisá qué partes faltan y cobrá de nuevo.');
  }
  // What looks like a part that was sent is taken for it: sent again, the server tells.
  const others = unexplained(({ sent }) => sent);
  if (others < 1) return 0;
  return Math.min(others, await sumPaidElsewhere(send, orderPath(sale.orderId, 'payments')));
}

const surchargesOf = (
  fitted: readonly SplitPaymentLine[],
  bases: readonly SplitPaymentLine[],
): ReadonlyMap<string, number> => {
  const baseOf = new Map(bases.map(({ offlineId, amount }) => [offlineId, amount]));
  return new Map(
    fitted.map(({ offlineId, amount }) => [offlineId, amount - (baseOf.get(offlineId) ?? 0)]),
  );
};

const sumOf = (amounts: readonly number[]) => amounts.reduce((sum, amount) => sum + amount, 0);

/** A gift card never pays more than was agreed. */
function refuseMore(total: number, agreed: number) {
  if (total - agreed < 1) return;
  throw new SaleProblem(
    `El total quedó en ${formatCLP(total)}. Repartí la diferencia y volvé a cobrar.`,
  );
}
