import { formatCLP } from '@/core/money/money';
import { useActiveOrderStore } from '../../cart/activeOrderStore';
import { paidParts } from '../../payments/paidParts';
import type { ShownTender } from '../../payments/paymentBody';
import type { CreatePaymentDto } from '../../payments/types';
import { SaleProblem } from '../../SaleProblem';
import { paidAlready } from '../payment/tellThatPaid';
import { earlierSales, salesOfCart } from '../sale-record/currentSale';
import { noteSale } from '../sale-record/noteSale';
import { useSentCarts } from '../sale-record/sentCarts';
import type { SaleProgress } from '../sale-record/types';

/**
 * Stops a charge, once, while a payment has no answer: without a network only the customer and the cashier
 * can know whether it was taken. `isOther` tells whether the sale is now paid by something else than what
 * was sent last. The same payment is simply sent again, and the server knows it.
 */
export function askAboutUnanswered(sale: SaleProgress, isOther: boolean) {
  if (isOther && sale.paymentOfflineId && !sale.giftCard) {
    noteSale(sale, 'cashierAsked');
    throw new SaleProblem(
      'Hubo otro cobro sin respuesta, y sin conexión no se puede saber si entró. Si el cliente no lo pagó, cobrá de nuevo.',
    );
  }
  const unanswered = earlierSales(sale).filter(({ paymentOfflineId }) => paymentOfflineId);
  if (unanswered.length === 0) return;
  for (const earlier of unanswered) noteSale(earlier, 'cashierAsked');
  const paid = paidParts(unanswered.flatMap(({ parts }) => parts));
  if (paid > 0) {
    throw new SaleProblem(
      `Antes de cambiar el carrito se pagaron ${formatCLP(paid)}. Devolvelos antes de cobrar de nuevo.`,
    );
  }
  throw new SaleProblem(
    'Antes de cambiar el carrito hubo un cobro sin respuesta, y sin conexión no se puede saber si entró. Si el cliente no lo pagó, cobrá de nuevo.',
  );
}

/** Whether a payment that was sent is the one in sight. With another tip it is another one. */
export const isSentAgain = (
  { paymentMethodId, tip: sentTip = 0 }: CreatePaymentDto,
  { methodId, tip = 0 }: ShownTender,
) => paymentMethodId === methodId && sentTip === tip;

/** Whether one may have paid for something in the cart. Only the service can tell. */
export const isCardUnanswered = () =>
  salesOfCart(useActiveOrderStore.getState(), useSentCarts.getState()).some(
    ({ giftCard }) => giftCard !== null,
  );

/**
 * Nobody at the counter can see whether a gift card has paid, so the sale waits for the network. Saved as an account,
 * it waits elsewhere: whoever charges that finds out.
 */
export function refuseUnansweredCard(sale: SaleProgress, isPaidLater = false) {
  const isEarlier = earlierSales(sale).some(({ giftCard }) => giftCard);
  const canBeSaved = !isEarlier && !sale.isPaid;
  const isUnheard = isEarlier || sale.giftCard !== null;
  if (isUnheard && !(isPaidLater && canBeSaved)) throw unansweredCard(canBeSaved);
}

const unansweredCard = (canBeSaved = false) =>
  new SaleProblem(
    `Hubo un cobro con gift card sin respuesta, y todavía no se puede saber si entró. Cobrá de nuevo cuando el sistema responda${canBeSaved ? ', o guardá esta venta para seguir con otra' : ''}.`,
  );

/** Why a paid sale can't end without a network: the cashier has to hear of it, or a gift card waits. */
export const whyPaidSaleWaits = (sale: SaleProgress) =>
  sale.isToldPaid ? unansweredCard() : paidAlready(sale);
