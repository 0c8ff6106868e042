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
import { isSamePayment } from '@/domain/sales/payments/isSamePayment';
import { isCardLeft } from '@/domain/sales/payments/leftCards';
import { paidParts } from '@/domain/sales/payments/paidParts';
import { paymentBody, paymentOfflineId } from '@/domain/sales/payments/paymentBody';
import type { CreatePaymentDto, SplitPaymentLine } from '@/domain/sales/payments/types';
import type { UnheardPayment } from '@/domain/sales/payments/unheardPayments';
import { SaleProblem } from '@/domain/sales/SaleProblem';
import { fitToOrder, type Split } from './fitToOrder';
import { partsWithBegun } from './partsWithBegun';
import { hearOfParts, isPaidAsShown, notePart } from './sentParts';
import { shareTip } from './shareTip';
import { isGiftCardLine, type TenderTypes } from './splitLine';

/**
 * Pays the order in parts, one after the other. Those that an earlier attempt sent stay as they are, and so does
 * `unheard`: a payment of the same account that had no answer before this sheet was opened.
 */
export async function paySplit(
  sale: PlacedSale,
  entered: Split,
  pay: Pay,
  unheard?: UnheardPayment,
) {
  if (sale.isPaid || sale.isToldPaid) return refuseSecondPayment(sale, entered);

  const { orderId } = sale;
  noteSale(sale, 'sharedOut', entered.lines, entered.tip);
  await recallGiftCards(sale, entered.types);
  const fitted = await fitToOrder(sale, entered);
  if (!fitted) return refuseSecondPayment(sale, entered);
  noteAgreedPromotions(sale, entered.total);
  // Nobody begins what somebody else has to finish.
  await refuseOthersCharge({ amount: mostOf(sale, fitted), waiterId: sale.waiterId });
  for (const payment of shareTip(fitted, { ...entered, lines: sale.parts })) {
    const line = sale.parts.find(({ id }) => id === payment.offlineId);
    if (line?.isPaid) continue;
    const dto = line?.sent ?? paymentOf(sale, payment, unheard);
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
  }
  noteSale(sale, 'paid');
}

/**
 * What was begun becomes one of the parts, as when a card was declined and its owner has paid in cash since: the next
 * press finishes it.
 */
function takeUpBegun(sale: PlacedSale, problem: BegunInTheWay, entered: Split) {
  const { payment, title, remark, canGiveWay } = problem;
  const parts =
    canGiveWay || isCardLeft(payment.id) ? null : partsWithBegun(payment, entered, sale.parts);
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

function paymentOf(
  { orderId, parts }: PlacedSale,
  payment: SplitPaymentLine,
  unheard: UnheardPayment | undefined,
): CreatePaymentDto {
  const { offlineId: lineId, paymentMethodId: methodId } = payment;
  const body = paymentBody('split', { ...payment, methodId });
  const isTaken = parts.some(({ sent }) => sent?.offlineId === unheard?.offlineId);
  const { tip = 0 } = unheard ?? {};
  if (unheard && !isTaken && isSamePayment({ ...unheard, tip }, body)) {
    return { ...body, offlineId: unheard.offlineId };
  }
  // A line that was changed after a refusal makes another payment.
  return { ...body, offlineId: paymentOfflineId(orderId, `split-${lineId}`, body) };
}
