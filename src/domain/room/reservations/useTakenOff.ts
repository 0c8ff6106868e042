import { useQueries } from '@tanstack/react-query';
import { toDecimal } from '@/core/money/money';
import { plainText } from '@/core/text/plainText';
import type { CashMovement } from '@/domain/open-till/types';
import { cashMovementsQuery } from '@/domain/till/cashMovementQueries';
import { useTransferTargets } from '@/domain/till/tillQueries';
import type { Reservation } from './types';

type Party = Pick<Reservation, 'customerName' | 'startAt' | 'depositAmount'>;

const HOUR_MS = 60 * 60_000;
/** Guests may come early. */
const EARLIEST_MS = 6 * HOUR_MS;
const SHORTEST_NAME = 3;

/**
 * Whether cash was taken out of a till for the deposit of a party, in whatever words: that is how it comes off a bill,
 * and nothing else tells of it.
 */
export function isForDeposit(
  { type, amount, reason, createdAt }: CashMovement,
  { customerName, startAt, depositAmount }: Party,
) {
  const words = plainText(reason ?? '');
  const names = plainText(customerName)
    .split(/\s+/)
    .filter(({ length }) => length >= SHORTEST_NAME);
  return (
    type === 'CASH_OUT' &&
    toDecimal(amount).equals(depositAmount ?? 0) &&
    Date.parse(createdAt) >= Date.parse(startAt) - EARLIEST_MS &&
    names.some((name) => words.includes(name))
  );
}

/** The movement in one of the branch's open tills, on whichever device somebody has entered it. */
export function useTakenOff(party: Party) {
  const targets = useTransferTargets();
  const tills = useQueries({
    queries: (targets.data ?? []).map(({ id }) => ({ ...cashMovementsQuery(id), staleTime: 0 })),
  });
  const movements = tills.flatMap(({ data }) => data?.items ?? []);
  return {
    takenOff: movements.find((movement) => isForDeposit(movement, party)),
    isLoading: targets.isLoading || tills.some(({ isLoading }) => isLoading),
  };
}
