import { toSafeDecimal } from '@/core/money/money';
import type { PosOrder } from '@/domain/orders/types';
import { useOpenOrdersByTable } from '../tables/tableQueries';
import type { SeatedParty } from './useSeatedParties';

type Amounts = Partial<Pick<PosOrder, 'total' | 'discountTotal' | 'amountPaid'>>;

/** No more comes off than there was to pay: guests may have ordered less than their deposit so far. */
const isAllTakenOff = ({ total, discountTotal }: Amounts) =>
  toSafeDecimal(discountTotal ?? 0).greaterThan(0) &&
  total !== undefined &&
  toSafeDecimal(total).isZero();

/**
 * Whether a party's account has its deposit paid or discounted: a service may have taken that off by itself, and calls it
 * by a name that nobody knows here. With more than that it may, or somebody has paid a share, and nobody can tell.
 */
export function useIsOnBill(
  { party, order }: SeatedParty,
  tableOf: (tableId: string) => string,
): 'it is' | 'it may be' | 'it is not' {
  const { byTableList } = useOpenOrdersByTable({ enabled: false });
  const atTable = (order.tableId && byTableList.get(tableOf(order.tableId))) || [];
  const deposit = toSafeDecimal(party.depositAmount ?? 0);
  const accounts = [order as Amounts, ...atTable];
  const sums = accounts.flatMap(({ discountTotal, amountPaid }) =>
    [discountTotal, amountPaid].map((amount) => toSafeDecimal(amount ?? 0)),
  );
  if (accounts.some(isAllTakenOff) || sums.some((sum) => sum.equals(deposit))) return 'it is';
  return sums.some((sum) => sum.greaterThan(deposit)) ? 'it may be' : 'it is not';
}
