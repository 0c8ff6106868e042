import { BegunInTheWay } from '@/domain/sales/checkout/payment/begunInTheWay';
import { payAndRemember } from '@/domain/sales/checkout/payment/payAndRemember';
import type { Pay } from '@/domain/sales/checkout/payment/processPayment';
import { refuseOthersCharge } from '@/domain/sales/checkout/payment/refuseOthersCharge';
import { isSameSum } from '@/domain/sales/checkout/payment/refuseOtherTotal';
import { lookForLateGiftCard } from '@/domain/sales/checkout/payment/settleGiftCard';
import { tellPaidElsewhere, tellThatPaid } from '@/domain/sales/checkout/payment/tellThatPaid';
import { whatBecameOf } from '@/domain/sales/checkout/payment/whatBecameOf';
import { noteAgreedPromotions } from '@/domain/sales/checkout/sale-record/agreedPromotions';
import { keepSale, noteSale } from '@/domain/sales/checkout/sale-record/noteSale';
import type {
  PaymentFate,
  PlacedSale,
  SaleProgress,
} from '@/domain/sales/checkout/sale-record/types';
import { AlreadyPaid } from '@/domain/sales/payments/AlreadyPaid';
import { isBegunHere } from '@/domain/sales/payments/isBegunHere';
import { isSamePayment } from '@/domain/sales/payments/isSamePayment';
import { offlineIdOf } from '@/domain/sales/payments/ownPayments';
import { paidParts } from '@/domain/sales/payments/paidParts';
import { paymentBody, paymentOfflineId } from '@/domain/sales/payments/paymentBody';
import { fetchPayments } from '@/domain/sales/payments/paymentQueries';
import { tellLostDetails } from '@/domain/sales/payments/tellLostDetails';
import { PAYMENT_DETAIL_NAMES } from '@/domain/sales/payments/tender/paymentDetails';
import type {
  CreatePaymentDto,
  OrderPayment,
  QueuedPayment,
  SplitPaymentLine,
} from '@/domain/sales/payments/types';
import { unheardPaymentOf } from '@/domain/sales/payments/unheardPayments';
import { SaleProblem } from '@/domain/sales/SaleProblem';
import { fitToOrder, type Split } from './fitToOrder';
import { partsWithBegun } from './partsWithBegun';
import { hearOfParts, isPaidAsShown, notePart } from './sentParts';
import { shareTip } from './shareTip';
import { isGiftCardLine, type TenderTypes } from './splitLine';

/**
 * Pays the order in parts, one after the other. Those that an earlier attempt sent stay as they are, and what was begun
 * before is finished by an equal part. `told`: of that, what somebody else may have begun, and people have read.
 */
export async function paySplit(sale: PlacedSale, entered: Split, pay: Pay, told?: OrderPayment) {
  if (sale.isPaid || sale.isToldPaid) return refuseSecondPayment(sale, entered);

  const { orderId } = sale;
  noteSale(sale, 'sharedOut', entered.lines, entered.tip);
  await recallGiftCards(sale, entered.types);
  const fitted = await fitToOrder(sale, entered);
  if (!fitted) return refuseSecondPayment(sale, entered);
  noteAgreedPromotions(sale, entered.total);
  // Nobody begins what somebody else has to finish.
  await refuseOthersCharge({ amount: mostOf(sale, fitted), waiterId: sale.waiterId });
  const begun = await readBegun(sale, told);
  for (const payment of shareTip(fitted, { ...entered, lines: sale.parts })) {
    const line = sale.parts.find(({ id }) => id === payment.offlineId);
    if (line?.isPaid) continue;
    const dto: SentPart = line?.sent ?? paymentOf(sale, payment, begun);
    notePart(sale, payment.offlineId, { sent: dto });
    try {
      await payAndRemember(sale, dto, pay);
    } catch (error) {
      noteFate(sale, payment.offlineId, await whatBecameOf(dto, orderId, error));
      if (error instanceof BegunInTheWay) takeUpBegun(sale, error, entered);
      if (!(error instanceof AlreadyPaid)) throw error;
      // The cards of earlier parts may have given what nobody needs any more.
      await lookForLateGiftCard(sale, orderId);
      tellPaidByOthers(sale, error);
    }
    noteFate(sale, payment.offlineId, { sent: dto, isPaid: true });
    const finished = begun.find(({ paymentId }) => paymentId && paymentId === dto.paymentId);
    if (finished) tellLostDetails(finished, dto);
  }
  noteSale(sale, 'paid');
}

/**
 * What was begun becomes one of the parts, as when a card was declined and its owner has paid in cash since: the next
 * press finishes it.
 */
function takeUpBegun(sale: PlacedSale, problem: BegunInTheWay, entered: Split) {
  const { payment, title, remark, canGiveWay, finishedBy } = problem;
  const parts = canGiveWay || !finishedBy ? null : partsWithBegun(payment, entered, sale.parts);
  if (!parts) return;
  noteSale(sale, 'sharedOut', parts, entered.tip);
  keepSale(sale);
  throw new SaleProblem(`${title}. ${IS_A_PART} ${remark}`);
}

const IS_A_PART =
  'El sistema no acepta otro en su lugar, y ya figura como una parte: revisá las demás y volvé a cobrar.';

/** The largest payment that is still to be made. */
const mostOf = ({ parts }: SaleProgress, payments: readonly SplitPaymentLine[]) =>
  payments
    .filter(({ offlineId }) => !parts.some(({ id, isPaid }) => id === offlineId && isPaid))
    .reduce((most, { amount }) => Math.max(most, amount), 0);

/** What became of the part that was sent last. Once it is paid, it is no longer due. */
function noteFate(sale: SaleProgress, id: string, fate: PaymentFate) {
  notePart(sale, id, fate);
  if (!fate.isPaid || !fate.sent) return;
  const { amount } = fate.sent;
  const shared = Number(sale.parts.find((part) => part.id === id)?.amount);
  noteSale(sale, 'partPaid', amount, Math.min(shared, amount));
}

/** Whatever has paid the rest, the customer may be about to pay it once more. */
async function refuseSecondPayment(sale: PlacedSale, { shownTotal, tip }: Split) {
  if (sale.isToldPaid) return;
  await hearOfParts(sale);
  const isOnScreen =
    sale.parts.every(isPaidAsShown) && isSameSum(paidParts(sale.parts), shownTotal + tip);
  if (isOnScreen) return;
  tellPaidByOthers(sale, new AlreadyPaid({ id: sale.orderId, orderNumber: null }));
}

/** An account is over with that, unless one of these parts has paid: what they gave is shown at the end. */
function tellPaidByOthers(sale: SaleProgress, problem: AlreadyPaid): never {
  if (sale.parts.some(({ isPaid }) => isPaid)) tellThatPaid(sale);
  tellPaidElsewhere(sale, problem);
}

/** The device doesn't keep their codes, so that after a restart none can be sent again as it was. */
async function recallGiftCards(sale: PlacedSale, types: TenderTypes) {
  for (const line of sale.parts) {
    const { id, sent, isPaid } = line;
    if (!sent || isPaid || sent.giftCardCode || !isGiftCardLine(line, types)) continue;
    const fate = await whatBecameOf(sent, sale.orderId);
    notePart(sale, id, fate);
    if (!fate.sent) {
      throw new SaleProblem(
        'La gift card no alcanzó a pagar su parte. Ingresá de nuevo su código.',
      );
    }
  }
}

type SentPart = CreatePaymentDto & Pick<QueuedPayment, 'paymentId'>;
type BegunPart = Parameters<typeof isSamePayment>[0] &
  Parameters<typeof tellLostDetails>[0] &
  Pick<SentPart, 'offlineId' | 'paymentId'>;

/** Only for `begunPaymentsCount`: beside a payment that was begun there is no room, and nobody can take that back. */
async function readBegun(sale: PlacedSale, told?: OrderPayment): Promise<BegunPart[]> {
  const { orderId, payment, parts } = sale;
  const unheard = unheardPaymentOf(orderId);
  const lost = unheard ? [{ ...unheard, tip: unheard.tip ?? 0 }] : [];
  const sent = [payment, ...parts.flatMap((part) => [part.sent, part.earlier])].filter(
    (one) => one != null,
  );
  if (!told && sent.length === 0) return lost;
  const { items } = await fetchPayments(orderId).catch(() => ({ items: [] }));
  const begun = items.filter(
    (one) => one.status === 'PENDING' && (one.id === told?.id || isBegunHere(one, sale, sent)),
  );
  const known = begun.map(({ id, offlineId, ...one }) => ({
    ...one,
    paymentId: id,
    offlineId: offlineId ?? offlineIdOf(id) ?? id,
  }));
  return [...known, ...lost];
}

function paymentOf(
  { orderId, parts }: PlacedSale,
  payment: SplitPaymentLine,
  begun: readonly BegunPart[],
): SentPart {
  const { offlineId: lineId, paymentMethodId: methodId } = payment;
  const body = paymentBody('split', { ...payment, methodId });
  const isTaken = (id: string) => parts.some(({ sent }) => sent?.offlineId === id);
  const isCorrected = (one: BegunPart) =>
    PAYMENT_DETAIL_NAMES.some((name) => body[name] && body[name] !== one[name]);
  const same = begun.find(
    (one) => !isTaken(one.offlineId) && isSamePayment(one, body) && !isCorrected(one),
  );
  if (same) return { ...body, offlineId: same.offlineId, paymentId: same.paymentId };
  // A line that was changed after a refusal makes another payment.
  return { ...body, offlineId: paymentOfflineId(orderId, `split-${lineId}`, body) };
}
