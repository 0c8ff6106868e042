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
 * Whether a party's account has as much paid or discounted as its deposit: a service may have taken that off by itself,
 * and calls it by a name that nobody knows here.
 */
export function useIsOnBill({ party, order }: SeatedParty, tableOf: (tableId: string) => string) {
  const { byTableList } = useOpenOrdersByTable({ enabled: false });
  const atTable = (order.tableId && byTableList.get(tableOf(order.tableId))) || [];
  const deposit = toSafeDecimal(party.depositAmount ?? 0);
  const holds = (amount: Amounts[keyof Amounts]) =>
    toSafeDecimal(amount ?? 0).greaterThanOrEqualTo(deposit);
  return [order as Amounts, ...atTable].some(
    (amounts) =>
      holds(amounts.discountTotal) || holds(amounts.amountPaid) || isAllTakenOff(amounts),
  );
}
