import { useQueries } from '@tanstack/react-query';
import { toDecimal } from '@/core/money/money';
import { plainText } from '@/core/text/plainText';
import type { CashMovement } from '@/domain/open-till/types';
import { cashMovementsQuery } from '@/domain/till/cashMovementQueries';
import { useTransferTargets } from '@/domain/till/tillQueries';
import { isReservationDepositPaid } from './reservationActions';
import { mayBeHereFrom } from './seatedParty';
import type { Reservation } from './types';

const SHORTEST_NAME = 3;

/** Whole ones: "Soto" is no "Sotomayor". */
const wordsOf = (text: string) =>
  plainText(text)
    .split(/[^a-z0-9]+/)
    .filter(({ length }) => length >= SHORTEST_NAME);

const namesOf = ({ customerName }: Reservation) => wordsOf(customerName);

/** What tells a party from all others that have paid as much: half of a Friday's guests are a "Familia". */
function ownNames(party: Reservation, reservations: readonly Reservation[]) {
  const others = reservations.filter(
    (other) =>
      other.id !== party.id &&
      isReservationDepositPaid(other) &&
      toDecimal(other.depositAmount ?? 0).equals(party.depositAmount ?? 0),
  );
  const shared = new Set(others.flatMap(namesOf));
  return namesOf(party).filter((name) => !shared.has(name));
}

/**
 * Whether cash was taken out of a till for the deposit of a party, in whatever words: that is how it comes off a bill,
 * and nothing else tells of it.
 */
function isForDeposit(
  { type, amount, reason, createdAt }: CashMovement,
  party: Reservation,
  names: readonly string[],
) {
  const words = wordsOf(reason ?? '');
  return (
    type === 'CASH_OUT' &&
    toDecimal(amount).equals(party.depositAmount ?? 0) &&
    Date.parse(createdAt) >= mayBeHereFrom(party) &&
    names.some((name) => words.includes(name))
  );
}

/** The movement in one of the branch's open tills, on whichever device somebody has entered it. */
export function useTakenOff(party: Reservation, reservations: readonly Reservation[]) {
  const targets = useTransferTargets();
  const tills = useQueries({
    queries: (targets.data ?? []).map(({ id }) => ({ ...cashMovementsQuery(id), staleTime: 0 })),
  });
  const movements = tills.flatMap(({ data }) => data?.items ?? []);
  const names = ownNames(party, reservations);
  return {
    takenOff: movements.find((movement) => isForDeposit(movement, party, names)),
    isLoading: targets.isLoading || tills.some(({ isLoading }) => isLoading),
  };
}
