import { shallow } from 'zustand/shallow';
import { queryClient } from '@/core/cache/queryClient';
import { isApprovalRequiredError } from '@/core/errors/approvalErrors';
import { extractErrorCode } from '@/core/errors/errorMessage';
import { errorText } from '@/core/errors/errorText';
import { mayBeDone } from '@/core/errors/failedWrite';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { knownBranchSettings } from '@/domain/branches/branchQueries';
import { EMPTY_LOYALTY_DRAFT } from '@/domain/guests/loyalty/loyaltyDraft';
import { useActiveOrderStore } from '../cart/activeOrderStore';
import { toStoredCart } from '../cart/storedCart';
import type { ActiveOrder } from '../cart/types';
import { isTakenByOther } from '../payments/whoCharges';
import { SaleProblem } from '../SaleProblem';
import { discountProblem } from './begin/discountProblem';
import { findSeller } from './begin/findSeller';
import { refuseOthersPoints } from './begin/refuseOthersPoints';
import { refusalOfLine } from './line-problems/refusalOfLine';
import type { ApprovalRequest } from './on-screen/checkoutApproval';
import { checkoutApproval, checkoutStore, fail, stop } from './on-screen/checkoutStore';
import { keptBenefits } from './order/orderBenefits';
import { type PrepareOptions, prepareOrder } from './order/prepareOrder';
import { refuseOthersCharge } from './payment/refuseOthersCharge';
import { currentSale, forgetSale, saleAt } from './sale-record/currentSale';
import { noteSale } from './sale-record/noteSale';
import { rememberSent } from './sale-record/storeBeforeSending';
import type { OrderDetails, PlacedSale, SaleProgress } from './sale-record/types';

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
    const seller = findSeller();
    const sale = shownSale(() => saleAt(seller));
    if (!sale) return null;
    const sold = { seller, cart: useActiveOrderStore.getState(), benefits: getState() };
    if (!options.skipExtras) {
      showKeptBenefits(sale);
      refuseOthersPoints(sale, getState());
    }
    // The kitchen would cook what its seller can't charge.
    if (options.payment !== undefined && !sale.isSent) {
      await refuseOthersCharge({ amount: options.payment, waiterId: sale.waiterId });
    }
    await rememberSent(sale);
    return await prepareOrder(sale, sold, options);
  } catch (error) {
    if (mayBeDone(error)) throw error;
    if (error instanceof SaleProblem) stop(error);
    else if (isApprovalRequiredError(error)) checkoutApproval.request(request);
    else if (extractErrorCode(error) === 'TABLE_ALREADY_OCCUPIED') {
      setState({ joinTablePrompt: true });
    } else if (extractErrorCode(error) === 'CASHIER_NOT_CLOCKED_IN') fail(NOT_AT_WORK);
    else {
      setState({ error: refusalOfLine(error, errorText(error, { form: 'sentences' })) });
    }
    return null;
  }
}

/**
 * The sale as it is on the screen. Its order keeps the customer, table and note that it was created with:
 * with others, the cart becomes another order. Null where the cashier has to see to something first, as once
 * some of it is paid: then they come back.
 */
export function shownSale(takeUp = currentSale): SaleProgress | null {
  const sale = takeUp();
  const problem = discountProblem(sale);
  if (problem) {
    fail(problem);
    return null;
  }
  // An account whose points were taken comes back to the sheet instead.
  const { loyaltyIdentifier: guest } = sale.redemption ?? getState();
  const details = orderDetails(useActiveOrderStore.getState(), guest);
  const waiterId = useCurrentUserStore.getState().user?.id ?? null;
  if (!sale.isSent || sale.isRefused) noteSale(sale, 'detailsEntered', details, waiterId);
  // Whoever goes on with it sells it in their own name.
  const isAnother = isLeftByOther(sale) || isCreatedOtherwise(sale, details);
  if (!isAnother) return sale;
  if (sale.isPartPaid && sale.createdWith) {
    const { loyaltyIdentifier, ...cart } = sale.createdWith;
    useActiveOrderStore.setState(cart);
    // Points of somebody else would lower what is shown, and not what is booked.
    const isOtherGuest = loyaltyIdentifier !== guest.trim();
    const losesPoints = isOtherGuest && getState().loyaltyDraft.intent !== null;
    if (isOtherGuest) setState({ loyaltyIdentifier, loyaltyDraft: EMPTY_LOYALTY_DRAFT });
    const changed = losesPoints ? ', sin el canje de puntos. Revisá el total' : '. Revisalos';
    fail(
      `Esta venta ya tiene una parte pagada, así que sigue con el cliente, la mesa y la nota de antes${changed} y cobrá de nuevo.`,
    );
    return null;
  }
  // Whoever goes on with the cart has not entered the guest's coupon or points, and nobody has taken them back.
  const isSameGuest = sale.createdWith?.customerId === details.customerId;
  if (isSameGuest) setState(keptBenefits(sale, getState()) ?? {});
  forgetSale();
  return shownSale(takeUp);
}

function orderDetails(cart: ActiveOrder, loyaltyIdentifier: string): OrderDetails {
  const {
    items: _items,
    discount: _discount,
    committedOfflineId: _id,
    attachedOrder: _account,
    branchId: _branch,
    isOpenedAtTable: _isOpened,
    ...details
  } = toStoredCart(cart);
  return { ...details, loyaltyIdentifier: loyaltyIdentifier.trim() };
}

/** Whether the cart has got another customer, table or note since its order was sent. */
const isCreatedOtherwise = ({ isSent, isPaid, createdWith }: SaleProgress, details: OrderDetails) =>
  isSent && !isPaid && createdWith !== null && !shallow(createdWith, details);

/** Whether somebody goes on with a colleague's cart whose unpaid order they could not charge. */
function isLeftByOther(sale: SaleProgress): boolean {
  const { user, activeBranchId } = useCurrentUserStore.getState();
  const settings = knownBranchSettings(queryClient, activeBranchId);
  const isOpen = !sale.isPaid && !sale.isPartPaid;
  return isOpen && isTakenByOther({ id: user?.id, settings }, sale.waiterId);
}

/** What the order took off has to show before anybody pays. */
export function showKeptBenefits(sale: SaleProgress) {
  const kept = keptBenefits(sale, getState());
  if (!kept) return;
  setState(kept);
  throw new SaleProblem(
    `Esta venta ya tiene aplicado ${kept.loyaltyDraft ? 'el canje' : 'el cupón'}, y lo volvimos a poner. Revisá el total y cobrá de nuevo.`,
  );
}
