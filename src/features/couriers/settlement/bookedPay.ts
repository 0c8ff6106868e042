import { type QueryClient, queryOptions } from '@tanstack/react-query';
import { cashMovementKeys } from '@/core/cache/queryKeys';
import { readNow } from '@/core/cache/readNow';
import type { CashMovement } from '@/domain/open-till/types';
import { cashMovementsQuery } from '@/domain/till/cashMovementQueries';
import { openTillIds } from '@/domain/till/openTillIds';

type Settled = {
  courierName: string;
  /** The till that is open here. */
  tillId: string | undefined;
  /** When the account was last seen open, by the clock that dates movements. */
  openAt: number;
};

/** A little, the clocks differ all the same. */
const CLOCKS_MS = 5 * 60_000;

/** What a colleague paid the courier out of one of the open tills; null where the movements don't tell. */
export const bookedPayQuery = (settled: Settled) =>
  queryOptions({
    queryKey: [...cashMovementKeys.all, 'courier-pay', settled],
    queryFn: async ({ client }) =>
      payAmong(await movementsOfNow(client, settled.tillId), settled)?.amount ?? null,
    staleTime: 0,
    retry: false,
  });

async function movementsOfNow(client: QueryClient, tillId: string | undefined) {
  const tillIds = await openTillIds(client, tillId);
  const lists = await Promise.all(tillIds.map((id) => readNow(client, cashMovementsQuery(id))));
  return lists.flatMap(({ items }) => items);
}

/** Two couriers may have been paid at once, and nobody is told the sum of the other. */
export function payAmong(
  movements: readonly CashMovement[],
  { courierName, openAt }: Pick<Settled, 'courierName' | 'openAt'>,
): CashMovement | null {
  const isNamed = ({ reason }: CashMovement) => reason?.includes(courierName) ?? false;
  const paid = movements.filter(
    (one) =>
      one.type === 'CASH_OUT' &&
      Date.parse(one.createdAt) > openAt - CLOCKS_MS &&
      (isNamed(one) || /repartidor/i.test(one.reason ?? '')),
  );
  const [pay, ...others] = paid.some(isNamed) ? paid.filter(isNamed) : paid;
  return pay && others.length === 0 ? pay : null;
}
