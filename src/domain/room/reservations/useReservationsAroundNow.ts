import { addDays, businessDateAt, startOfDayIso } from '@/core/dates/calendarDate';
import { isoDateInTz } from '@/core/dates/dates';
import { useZoneHere } from '@/domain/branches/branchZone';
import { EVENING_ENDS_AT } from './reservationDays';
import type { Reservation } from './types';
import { useReservationsOnDays } from './useReservationsOnDays';

const HOUR_MS = 60 * 60_000;

/**
 * Today's reservations, and those of a night that began yesterday or lasts until tomorrow. Undefined until they are
 * read, and for people who may not see them.
 */
export function useReservationsAroundNow(now: number): readonly Reservation[] | undefined {
  const zone = useZoneHere();
  const today = isoDateInTz(now, zone);
  const nightEnds = Date.parse(startOfDayIso(addDays(today, 1), zone)) + EVENING_ENDS_AT * HOUR_MS;
  const { data } = useReservationsOnDays(
    businessDateAt(now, EVENING_ENDS_AT, zone),
    // Most of the day that is today itself, which other lists read, too.
    isoDateInTz(now + EVENING_ENDS_AT * HOUR_MS, zone),
  );
  return data?.filter(({ startAt }) => !(Date.parse(startAt) >= nightEnds));
}
