import { endOfDayIso, startOfDayIso } from '@/core/dates/calendarDate';
import { useCan } from '@/core/permissions/grants';
import { useZoneHere } from '@/domain/branches/branchZone';
import { useReservationsInRange } from './reservationQueries';

/** All of some days of the branch, "YYYY-MM-DD". Waits for ever for people who may not see them. */
export function useReservationsOnDays(first: string, last = first) {
  const zone = useZoneHere();
  const canView = useCan('RESERVATION_VIEW');
  return useReservationsInRange({
    dateFrom: canView ? startOfDayIso(first, zone) : '',
    dateTo: canView ? endOfDayIso(last, zone) : '',
  });
}
