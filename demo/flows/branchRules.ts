import { Decimal } from 'decimal.js';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { isSwitchedOn } from '@/domain/branches/isSwitchedOn';
import type { BranchSettings } from '@/domain/branches/types';
import { mayDo } from '../engine/access';
import { Refusal } from '../engine/refusal';
import type { Actor, Caller, Service } from '../engine/service';
import type { OnlineOrder, Order, OrderItem, Till } from '../records/sales';
import { rowsOf, type State } from '../state';
import { isClockedIn } from './staffShifts';
import { consumedBy, soldFromShelves } from './stockBook';

/*
 * What the settings of a branch allow, each switch with the flow that asks for it:
 *
 * tills            cashierCanOpenSession, allowMultipleOpenSessions, requireClockInForSession
 * openingCounts    requireOpeningCountForSession, requireManagerPinToSkipOpeningCount
 * placeOrder       allowMultipleOpenSessions, requireClockInForSession, inventoryBlockOnInsufficient
 * orders           inventoryBlockOnInsufficient, requireManagerForLargeDiscount, allowPickupOrders
 * payments         requiresOpenSession, allowWaiterCharge, allowCrossCashierSettlement,
 *                  posCompleteApprovalThreshold
 * onlineOrders     inventoryBlockOnInsufficient, allowWaiterCharge, posCompleteApprovalThreshold
 * approvals        posApprovalCodesEnabled, requireManagerForVoid and its like
 * refunds          requireRefundEvidence
 * guests           acceptsOnlineOrders, qrOrderingEnabled, minOnlineOrderAmount,
 *                  onlineOrderConfirmMode, qrConfirmMode, qrOrderFlow and those of the kiosk
 * loyaltyBook      loyaltyEnabled, loyaltyAutoEarnOnPayment, loyaltyAutoEarnOnOnlineOrder
 * kitchenRules     kdsEnabled, requiresReviewBeforeFulfillment
 * managerMails     notifyManagerOnLargeDiscount and its like
 */

const rulesAt = ({ branches }: State, branchId: string): BranchSettings =>
  branches.get(branchId)?.settings ?? {};

export function refuseOffShift({ state }: Service, actor: Actor, branchId: string): void {
  if (rulesAt(state, branchId).requireClockInForSession && !isClockedIn(state, actor, branchId)) {
    throw new Refusal(409, 'CASHIER_NOT_CLOCKED_IN', 'Falta marcar la entrada.');
  }
}

/** Where every cashier has a till of their own. Waiters may open none, and take orders on those. */
export const needsOwnTill = ({ state }: Service, actor: Actor, branchId: string): boolean =>
  Boolean(rulesAt(state, branchId).allowMultipleOpenSessions) &&
  mayDo(actor, PERMISSIONS.POS_OPEN_SESSION);

export function refuseForeignTill(service: Service, actor: Actor, till: Till): void {
  if (till.userId === actor.member.id || !needsOwnTill(service, actor, till.locationId)) return;
  throw new Refusal(409, 'POS_SESSION_NOT_OWNED', 'La caja es de otra persona.');
}

/** Whoever handles no till takes no money, also for what guests pay ahead. */
export function refuseWaiterCharge({ state }: Service, { member }: Actor, branchId: string): void {
  const isAllowed = isSwitchedOn(rulesAt(state, branchId), 'allowWaiterCharge');
  if (isAllowed || member.userType !== 'WAITER') return;
  throw new Refusal(403, 'PERMISSION_DENIED', 'En esta sucursal cobra quien maneja la caja.');
}

/** Whether somebody may take the money of an order. */
export function refuseCharge(service: Service, caller: Caller, order: Order): void {
  const { state } = service;
  const rules = rulesAt(state, order.locationId);
  refuseWaiterCharge(service, caller, order.locationId);
  const hasOpenTill = rowsOf(state.tills, order.tenantId).some(
    ({ locationId, status }) => locationId === order.locationId && status === 'OPEN',
  );
  if (rules.requiresOpenSession && !hasOpenTill) {
    throw new Refusal(409, 'NO_OPEN_SESSION', 'No hay una caja abierta.');
  }
  if (!isSwitchedOn(rules, 'allowCrossCashierSettlement') && order.waiterId !== caller.member.id) {
    throw new Refusal(409, 'CROSS_CASHIER_SETTLEMENT_DISABLED', 'La cobra quien la tomó.');
  }
}

/** From this amount on, a manager completes the payment. Null: never; 0: always. */
export function refuseCompletion(
  { state }: Service,
  caller: Caller,
  branchId: string,
  amount: string,
) {
  const threshold = rulesAt(state, branchId).posCompleteApprovalThreshold ?? null;
  const isManager = !['CASHIER', 'WAITER', 'COOK', 'RIDER'].includes(caller.member.userType);
  if (threshold === null || isManager || new Decimal(amount).lessThan(threshold)) return;
  throw new Refusal(403, 'APPROVAL_REQUIRED', 'Un encargado debe completar este cobro.');
}

/** What is sold by weight has no ceiling: nobody knows the weight of what is left. */
export function refuseShortStock({ state }: Service, branchId: string, items: OrderItem[]): void {
  const branch = state.branches.get(branchId);
  if (!branch?.settings.inventoryBlockOnInsufficient) return;
  const place = { tenantId: branch.tenantId, locationId: branchId };
  const counted = items.filter(({ measureQuantity }) => measureQuantity === null);
  const isShort =
    [...consumedBy(state, counted)].some(([itemId, amount]) =>
      amount.greaterThan(state.inventoryItems.get(itemId)?.quantityOnHand ?? amount),
    ) ||
    [...soldFromShelves(state, place, counted)].some(([{ quantityOnHand }, units]) =>
      units.greaterThan(quantityOnHand),
    );
  if (isShort) throw new Refusal(409, 'INSUFFICIENT_STOCK', 'No alcanza el stock.');
}

export function refusePickup({ state }: Service, branchId: string): void {
  if (rulesAt(state, branchId).allowPickupOrders) return;
  throw new Refusal(409, 'PICKUP_ORDERS_DISABLED', 'La sucursal no toma encargos.');
}

type GuestOrder = Pick<OnlineOrder, 'branchId' | 'channel'>;

export function refuseGuestOrder(state: State, { branchId, channel }: GuestOrder, total: string) {
  const rules = rulesAt(state, branchId);
  const isOpen = channel === 'ONLINE' ? rules.acceptsOnlineOrders : rules.qrOrderingEnabled;
  if (!isOpen) throw new Refusal(409, null, 'La sucursal no recibe estos pedidos.');
  if (channel === 'ONLINE' && new Decimal(total).lessThan(rules.minOnlineOrderAmount ?? 0)) {
    throw new Refusal(409, null, 'El pedido no llega al mínimo.');
  }
}

/** Who looks at a guest's order first, and whether it goes to the kitchen unpaid. */
function confirmationOf(state: State, { branchId, channel }: GuestOrder) {
  const rules = rulesAt(state, branchId);
  if (channel === 'ONLINE') return { mode: rules.onlineOrderConfirmMode, flow: 'DIRECT' };
  return channel === 'QR'
    ? { mode: rules.qrConfirmMode, flow: rules.qrOrderFlow }
    : { mode: rules.kioskConfirmMode, flow: rules.kioskOrderFlow };
}

export const waitsForManager = (state: State, order: GuestOrder): boolean =>
  confirmationOf(state, order).mode === 'MANUAL_MANAGER';

/** Whether nobody has to look at a guest's order first. */
export function isAcceptedUnseen(state: State, order: OnlineOrder): boolean {
  const { paymentStatus, scheduledAt } = order;
  if (paymentStatus === 'PENDING' || scheduledAt) return false;
  const { mode, flow } = confirmationOf(state, order);
  return mode === 'AUTO' && (flow === 'DIRECT' || paymentStatus === 'PAID');
}

/** Sales earn when they are paid, web orders when the guest has them. */
export function earnsPoints(state: State, { locationId, channel, status }: Order): boolean {
  const rules = rulesAt(state, locationId);
  const earns =
    channel === 'POS'
      ? rules.loyaltyAutoEarnOnPayment
      : rules.loyaltyAutoEarnOnOnlineOrder && ['DELIVERED', 'COMPLETED'].includes(status);
  return Boolean(rules.loyaltyEnabled && earns);
}
