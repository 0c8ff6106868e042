import { queryClient } from '@/core/cache/queryClient';
import { toDecimal } from '@/core/money/money';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { balanceDue, isClosed } from '@/domain/orders/orderActions';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import type { PosOrder } from '@/domain/orders/types';
import { paidMarkOf } from '../offline-queue/sending/paidMark';
import { branchMethodsQuery } from '../payments/methods/branchMethodQueries';
import { methodsQuery } from '../payments/methods/paymentMethodQueries';
import { enabledAtBranch } from '../payments/methods/paymentMethodRules';
import { applyPaymentSurchargeLines, fetchPayments } from '../payments/paymentQueries';
import { baseOfPayment, buildSurchargeMap } from '../payments/surcharges';
import { isSettled } from '../requests/serverRecords';

/**
 * An order costs what was sold, and what the payments cost extra that it has received. The surcharge of one
 * that nobody has made after all, because the app was closed or the line broke down, is taken off before
 * people hear a total. The next payment asks for its own.
 */
export async function withoutUnpaidSurcharge(order: PosOrder): Promise<PosOrder> {
  const { id, status, orderName, total, amountPaid, locationId } = order;
  // What people have paid without network may still wait on the device that took it.
  const isPaidElsewhere = paidMarkOf(orderName) !== null;
  if (isClosed(status) || isPaidElsewhere || !costsMoreThanSold(order)) return order;
  const [{ surcharges, plainMethod }, { items }] = await Promise.all([
    tendersAt(locationId),
    fetchPayments(id),
  ]);
  if (surcharges.size === 0) return order;
  const received = items.filter(isSettled).map(({ paymentMethodId, amount }) => ({
    paymentMethodId,
    baseAmount: baseOfPayment(Number(amount), surcharges.get(paymentMethodId)),
  }));
  const rest = plainMethod
    ? [{ paymentMethodId: plainMethod.id, baseAmount: balanceDue(total, amountPaid) }]
    : [];
  // Refused or unanswered: the order's total tells what came of it.
  await applyPaymentSurchargeLines(id, [...received, ...rest]).catch(() => undefined);
  return fetchOrderById(id);
}

/** By a surcharge, or the fee of a delivery. */
function costsMoreThanSold(order: PosOrder): boolean {
  const { total, subtotal, discountTotal, depositTotal, taxTotal, taxModeSnapshot } = order;
  const taxOnTop = taxModeSnapshot === 'EXCLUSIVE' ? taxTotal : 0;
  const sold = toDecimal(subtotal)
    .minus(discountTotal)
    .plus(depositTotal ?? 0)
    .plus(taxOnTop ?? 0);
  return toDecimal(total).minus(sold).greaterThanOrEqualTo(1);
}

async function tendersAt(branchId: string) {
  const [methods, branchMethods] = await Promise.all([
    queryClient.fetchQuery(methodsQuery(branchId)),
    queryClient.fetchQuery(branchMethodsQuery(branchId)),
  ]);
  const surcharges = buildSurchargeMap(branchMethods, useCurrentUserStore.getState().taxRate);
  const plain = enabledAtBranch(methods, branchMethods).filter(({ id }) => !surcharges.has(id));
  return { surcharges, plainMethod: plain.find(({ isActive }) => isActive) };
}
