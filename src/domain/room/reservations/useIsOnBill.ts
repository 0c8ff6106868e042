import { toSafeDecimal } from '@/core/money/money';
import type { PosOrder } from '@/domain/orders/types';
import { useOpenOrdersByTable } from '../tables/tableQueries';
import type { SeatedParty } from './useSeatedParties';

type Amounts = Partial<Pick<PosOrder, 'total' | 'discountTotal' | 'amountPaid'>>;

const isFree = ({ total }: Amounts) => total !== undefined && toSafeDecimal(total).isZero();

/** No more comes off than there was to pay: guests may have ordered less than their deposit so far. */
const isAllTakenOff = (amounts: Amounts) =>
  toSafeDecimal(amounts.discountTotal ?? 0).greaterThan(0) && isFree(amounts);

/**
 * Whether a party's account has its deposit paid or discounted: a service may have taken that off by itself, and calls it
 * by a name that nobody knows here. With more than that it may, or somebody has paid a share, and nobody can tell. Nor
 * where an account is free beside one that isn't: a dessert may have been on the house.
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
  const isOneTakenOff = accounts.some(isAllTakenOff);
  const isAllFree = isOneTakenOff && accounts.every(isFree);
  if (isAllFree || sums.some((sum) => sum.equals(deposit))) return 'it is';
  return isOneTakenOff || sums.some((sum) => sum.greaterThan(deposit)) ? 'it may be' : 'it is not';
}
