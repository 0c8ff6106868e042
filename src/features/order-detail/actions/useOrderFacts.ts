/*
 * Gathers permissions, parts, courier trip, printers and payment state into one set of flags about
 * an order. Slow reads are told apart from empty ones, so that a missing answer isn't taken for
 * "no parts" or "no trip". Besides the flags it returns the trip, a note on adding items, whether
 * the order is waiting, and who else is charging it. Nothing is written here; the result follows
 * from the order and from what the queries hold at each render.
 */
import { useCan, useCanAny } from '@/core/permissions/grants';
import { useLasts } from '@/core/timing/useLasts';
import { nextStepOf } from '@/domain/orders/alreadyServed';
import { canDispatchDelivery } from '@/domain/orders/couriers/canDispatchDelivery';
import { useCouriers, useFollowedDelivery } from '@/domain/orders/couriers/courierQueries';
import { isDeliveryAssignmentActive } from '@/domain/orders/couriers/deliveryRules';
import { useMayFollowDeliveries } from '@/domain/orders/couriers/useMayFollowDeliveries';
import { paidHere } from '@/domain/orders/online/paidOnWeb';
import {
  canAddItems,
  cancelNeedsVoidPermission,
  canOrderMore,
  isCancellable,
  isChargeable,
  isCompletable,
  isRefundable,
  isVoidable,
} from '@/domain/orders/orderActions';
import { canComplete } from '@/domain/orders/orderStatus';
import type { PosOrder } from '@/domain/orders/types';
import { useReviewLabel } from '@/domain/orders/useReviewLabel';
import { useOrderSplits } from '@/domain/sales/order-splits/splitQueries';
import { useChargedByOthers } from '@/domain/sales/payments/useChargedByOthers';
import { usePrinters } from '@/printing/server-printers/printerQueries';
import { useCanSeePrinters } from '@/printing/server-printers/seePrinters';
import { networkPrinters } from '../network-print/networkPrinters';
import { addItemsNote } from './addItemsNote';
import type { OrderActionFacts } from './buildOrderActions';

/**
 * Typed as plain strings so that `includes` takes whatever status the order has, not just the four
 * listed.
 */
const MOVABLE: readonly string[] = ['PENDING', 'PREPARING', 'READY', 'DELIVERED'];
/**
 * In these two statuses completing also needs the trip to read 'DELIVERED'. An order in
 * 'AWAITING_DELIVERY' whose trip is still 'PENDING' therefore gets no `canDoComplete`, even when
 * it is fully paid.
 */
const HANDED_OVER_WHEN_COMPLETED: readonly string[] = ['AWAITING_PICKUP', 'AWAITING_DELIVERY'];

/** By then, people wonder why a button doesn't come. */
export const PATIENCE_MS = 4000;

/** Everything that decides what can be done with an order. */
export function useOrderFacts(order: PosOrder) {
  const { id, status, items, total, amountPaid, diningMode, tableId, waiterId } = order;
  const canCreateOrder = useCan('POS_CREATE_ORDER');
  const canVoid = useCan('POS_VOID_ORDER');
  const canAssignCourier = useCan('DELIVERY_ASSIGN');
  // These go into the facts as they are. `canVoid` stays apart because it only helps to decide
  // `cancellable`.
  const rights = {
    canCreateOrder,
    canAssignCourier,
    canReprint: useCan('POS_REPRINT_RECEIPT'),
    canPrintKitchen: useCan('POS_REPRINT_KITCHEN_TICKET'),
    canAdvanceState: useCanAny(['POS_CREATE_ORDER', 'KDS_MARK_READY']),
  };
  // Until the printers are read the list is empty, so network printing counts as not available.
  const { data: printers = [] } = usePrinters(useCanSeePrinters());

  // Nothing that depends on the parts is offered before they are known.
  const { data: knownSplits } = useOrderSplits(id);
  // An empty list counts as known; only `undefined` means that there is no answer yet.
  const areSplitsKnown = knownSplits !== undefined;
  const splits = knownSplits ?? [];
  // Cancelled parts don't count. An order whose two parts are both 'CANCELLED' can be charged
  // whole again.
  const hasLiveSplits = splits.some((split) => split.status !== 'CANCELLED');

  const deliveryPending = canDispatchDelivery(status, diningMode);
  const mayFollow = useMayFollowDeliveries();
  const trip = useFollowedDelivery(deliveryPending && mayFollow ? id : null);
  // The facts use the trip for whoever may follow it, but the hook hands it on only to those who
  // may assign a courier.
  const { data: delivery = null } = trip;
  const couriers = useCouriers(deliveryPending && canAssignCourier);
  // A refetch, or a retry after a failed first read, has `isFetched` set and doesn't count, so the
  // waiting state doesn't come back once there has been an answer.
  const isFirstReading = [trip, couriers].some((read) => read.isLoading && !read.isFetched);
  // `useLasts` has to stand on the left: behind `isFirstReading &&` the hook would be skipped on
  // some renders, which React doesn't allow. Once the patience has run out this turns false, and
  // `isTripUnknown` can take over for a trip still unread.
  const isTripAwaited = !useLasts(isFirstReading, PATIENCE_MS) && isFirstReading;
  // The service may leave the order as it was before the trip.
  const hasReachedCustomer = delivery?.status === 'DELIVERED';

  // When this is true, exactly one of three facts below holds: `mayBeChargeable` while the parts
  // are unread, `owesParts` when some are live, `chargeable` when none are. When it is false, none
  // of them does.
  const isOwed = isChargeable(status, total, amountPaid);
  // A deposit may be more than what its guests have ordered so far.
  const owesNothingYet = Boolean(tableId) && !isOwed && Number(amountPaid ?? 0) === 0;
  const chargedByOthers = useChargedByOthers(waiterId);
  const isWaiting = useReviewLabel(order) !== null;
  // `isUnderWay` ends as soon as the trip reads 'DELIVERED', whatever the order's own status still
  // says.
  const facts: OrderActionFacts = {
    ...rights,
    isEmpty: items.length === 0,
    isUnderWay:
      !hasReachedCustomer &&
      (status === 'PREPARING' || isWaiting || deliveryPending || owesNothingYet),
    hasLiveSplits,
    deliveryPending,
    owesParts: isOwed && hasLiveSplits,
    mayBeChargeable: isOwed && !areSplitsKnown,
    chargeable: isOwed && areSplitsKnown && !hasLiveSplits,
    isChargedByOthers: chargedByOthers !== null,
    addable: canAddItems(status) && areSplitsKnown,
    isServed: !canAddItems(status) && canOrderMore(order),
    hasTable: Boolean(tableId),
    movable: MOVABLE.includes(status),
    hasNextAdvance: Boolean(nextStepOf(order)),
    canDoComplete:
      canCreateOrder &&
      canComplete(status) &&
      (hasReachedCustomer || !HANDED_OVER_WHEN_COMPLETED.includes(status)) &&
      isCompletable(total, amountPaid),
    hasNetworkPrinters: networkPrinters(printers).length > 0,
    // Also where it was paid on the web alone: people look there for how that goes back.
    refundable: isRefundable(status, amountPaid),
    cancellable:
      isCancellable(status, paidHere(order)) &&
      (cancelNeedsVoidPermission(status) ? canVoid : canCreateOrder),
    // Who may not void asks for a manager's PIN.
    voidable: isVoidable(status, paidHere(order)),
    hasNoCouriers: couriers.data?.length === 0,
    assignmentActive: isDeliveryAssignmentActive(delivery?.status),
    isInPool: delivery?.status === 'PENDING',
    wasDelivered: hasReachedCustomer,
    isTripAwaited,
    isTripUnknown: deliveryPending && canAssignCourier && !trip.isSuccess && !isTripAwaited,
  };
  const note = canCreateOrder ? addItemsNote(status, { areSplitsKnown, hasLiveSplits }) : undefined;
  return {
    facts,
    delivery: canAssignCourier ? delivery : null,
    note,
    isWaiting,
    chargedByOthers: isOwed ? chargedByOthers : null,
  };
}
