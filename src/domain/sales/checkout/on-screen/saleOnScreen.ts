import { shallow } from 'zustand/shallow';
import { queryClient } from '@/core/cache/queryClient';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { knownBranchSettings } from '@/domain/branches/branchQueries';
import { EMPTY_LOYALTY_DRAFT } from '@/domain/guests/loyalty/loyaltyDraft';
import { useActiveOrderStore } from '../../cart/activeOrderStore';
import { isTakenByOther } from '../../payments/whoCharges';
import { discountProblem } from '../begin/discountProblem';
import { keptBenefits } from '../order/orderBenefits';
import { currentSale, forgetSale } from '../sale-record/currentSale';
import { noteSale } from '../sale-record/noteSale';
import { mayBeThere } from '../sale-record/standing';
import type { OrderDetails, SaleProgress } from '../sale-record/types';
import { checkoutStore, fail, putBack } from './checkoutStore';

const { getState } = checkoutStore;

/**
 * The sale as it is on the screen. Its order keeps the customer, table and note that it was created with:
 * with others, the cart becomes another order. Null where the cashier has to see to something first, as once
 * some of it is paid: then they come back.
 */
export function saleOnScreen(takeUp = currentSale): SaleProgress | null {
  const sale = takeUp();
  const problem = discountProblem(sale);
  if (problem) return refuse(problem);
  const details = detailsOnScreen(sale);
  if (!isAnotherOrder(sale, details)) return withDetails(sale, details);
  if (sale.isPartPaid && sale.createdWith) return refuse(bringBack(sale.createdWith, details));
  // Whoever goes on with the cart has not entered the guest's coupon or points, and nobody has taken them back.
  const isSameGuest = sale.createdWith?.customerId === details.customerId;
  const kept = isSameGuest && keptBenefits(sale, getState());
  if (kept) putBack(kept);
  forgetSale();
  const other = takeUp();
  // The order before may have had it already.
  const problemNow = discountProblem(other);
  return problemNow ? refuse(problemNow) : withDetails(other, detailsOnScreen(other));
}

function refuse(problem: string): null {
  fail(problem);
  return null;
}

function detailsOnScreen({ redemption }: SaleProgress): OrderDetails {
  // An account whose points were taken comes back to the sheet instead.
  const { loyaltyIdentifier } = redemption ?? getState();
  const { notes, orderName, customerId, customerLabel, diningMode, place } =
    useActiveOrderStore.getState();
  return {
    notes,
    orderName,
    customerId,
    customerLabel,
    diningMode,
    tableId: place.tableId,
    tableLabel: place.tableLabel,
    loyaltyIdentifier: loyaltyIdentifier.trim(),
  };
}

function withDetails(sale: SaleProgress, details: OrderDetails): SaleProgress {
  const waiterId = useCurrentUserStore.getState().user?.id ?? null;
  // The server can have its order only with the details that it was sent with.
  if (!mayBeThere(sale)) noteSale(sale, 'detailsEntered', details, waiterId);
  return sale;
}

/** Whoever goes on with it sells it in their own name. */
const isAnotherOrder = (sale: SaleProgress, details: OrderDetails) =>
  mayBeThere(sale) && (isLeftByOther(sale) || isCreatedOtherwise(sale, details));

/** Whether the cart has got another customer, table or note since its order was sent. */
function isCreatedOtherwise(
  { isPaid, createdWith, accountAt }: SaleProgress,
  details: OrderDetails,
) {
  if (isPaid) return false;
  if (accountAt) return accountAt.tableId !== details.tableId;
  return createdWith !== null && !shallow(createdWith, details);
}

/** Whether somebody goes on with a colleague's cart whose unpaid order they could not charge. */
function isLeftByOther(sale: SaleProgress): boolean {
  const { user, activeBranchId } = useCurrentUserStore.getState();
  const settings = knownBranchSettings(queryClient, activeBranchId);
  const isOpen = !sale.isPaid && !sale.isPartPaid;
  return isOpen && isTakenByOther({ id: user?.id, settings }, sale.waiterId);
}

/** Answers what the cashier has to know of it. */
function bringBack(
  { loyaltyIdentifier, tableId, tableLabel, ...cart }: OrderDetails,
  entered: OrderDetails,
): string {
  useActiveOrderStore.setState(({ place }) => ({
    ...cart,
    place: { ...place, tableId, tableLabel },
  }));
  // Points of somebody else would lower what is shown, and not what is booked.
  const isOtherGuest = loyaltyIdentifier !== entered.loyaltyIdentifier;
  const losesPoints = isOtherGuest && getState().loyaltyDraft.intent !== null;
  if (isOtherGuest) putBack({ loyaltyIdentifier, loyaltyDraft: EMPTY_LOYALTY_DRAFT });
  const changed = losesPoints ? ', sin el canje de puntos. Revisá el total' : '. Revisalos';
  return `Esta venta ya tiene una parte pagada, así que sigue con el cliente, la mesa y la nota de antes${changed} y cobrá de nuevo.`;
}
