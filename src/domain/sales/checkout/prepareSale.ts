/*
 * Takes the sale on screen through the checks that need no order yet, puts it on record and hands
 * it to `prepareOrder`. Refusals on the way end in one catch, which turns them into a message, an
 * approval request or a prompt and answers null. An error after which the request may still have
 * been carried out is thrown on to the caller instead.
 */
import { isApprovalRequiredError } from '@/core/errors/approvalErrors';
import { busyText } from '@/core/errors/busyText';
import { extractErrorCode } from '@/core/errors/errorMessage';
import { errorText } from '@/core/errors/errorText';
import { mayBeDone } from '@/core/errors/failedWrite';
import { useActiveOrderStore } from '../cart/activeOrderStore';
import { accountSearched } from '../cart/useLoyaltyAutoIdentifier';
import { SaleProblem } from '../SaleProblem';
import { findSeller } from './begin/findSeller';
import { refuseOthersPoints } from './begin/refuseOthersPoints';
import { refusalOfLine } from './line-problems/refusalOfLine';
import type { ApprovalRequest } from './on-screen/checkoutApproval';
import { checkoutApproval, checkoutStore, fail, stop } from './on-screen/checkoutStore';
import { saleOnScreen } from './on-screen/saleOnScreen';
import { showKeptBenefits } from './on-screen/showKeptBenefits';
import { type PrepareOptions, prepareOrder } from './order/prepareOrder';
import { refuseOthersCharge } from './payment/refuseOthersCharge';
import { saleAt } from './sale-record/currentSale';
import { noteSale } from './sale-record/noteSale';
import { mayBeThere } from './sale-record/standing';
import { rememberSent } from './sale-record/storeBeforeSending';
import type { PlacedSale } from './sale-record/types';

const { getState, setState } = checkoutStore;

/** The service's own words are for whoever opens a till. */
const NOT_AT_WORK =
  'Falta marcar tu entrada. Hacelo en Equipo › Turnos y volvé: la venta te espera en el carrito.';

/**
 * Makes the cart an order that can be paid or saved. Null once the sheet says why not. Left to whoever can
 * do without the service: a request that it doesn't answer.
 */
export async function prepareSale(
  options: PrepareOptions,
  request: ApprovalRequest,
): Promise<PlacedSale | null> {
  setState({ error: null });
  try {
    // Awaited before the seller, the cart and the sheet are read, so that what is read below is
    // their state after the search.
    await accountSearched();
    const seller = findSeller();
    const sale = saleOnScreen(() => saleAt(seller));
    if (!sale) return null;
    const sold = { seller, cart: useActiveOrderStore.getState(), benefits: getState() };
    if (!options.skipExtras) {
      showKeptBenefits(sale);
      refuseOthersPoints(sale, getState());
    }
    // The kitchen would cook what its seller can't charge.
    if (options.payment !== undefined && sale.standing === 'unsent') {
      // A payment of 0 is asked about too, since only undefined skips this.
      await refuseOthersCharge({ amount: options.payment, waiterId: sale.waiterId });
    }
    // Read before `rememberSent`, so that it tells of earlier attempts and not of this one.
    const isUnanswered = mayBeThere(sale);
    // A sale that already has an order or an account keeps it, even where the caller asks to join.
    const isToJoin = options.joinExisting && !sale.orderId && !sale.accountAt;
    if (isToJoin) noteSale(sale, 'accountChosen', sold.cart.place);
    // Where this fails, `prepareOrder` isn't reached.
    await rememberSent(sale);
    // Without `await` here, a rejection of `prepareOrder` would pass by the catch below.
    return await prepareOrder(sale, sold, { ...options, isUnanswered });
  } catch (error) {
    // This has to come first: shown as a plain refusal, a request that may have been carried out
    // would look as if nothing had happened.
    if (mayBeDone(error)) throw error;
    if (error instanceof SaleProblem) stop(error);
    else if (isApprovalRequiredError(error)) checkoutApproval.request(request);
    else if (extractErrorCode(error) === 'TABLE_ALREADY_OCCUPIED') {
      setState({ joinTablePrompt: true });
    } else if (extractErrorCode(error) === 'CASHIER_NOT_CLOCKED_IN') fail(NOT_AT_WORK);
    else {
      const text = errorText(error, { form: 'sentences', fallback: busyText(error) });
      setState({ error: refusalOfLine(error, text) });
    }
    return null;
  }
}
