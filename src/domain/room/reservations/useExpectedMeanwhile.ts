import { LOCALE } from '@/core/config/constants';
import { formatTime } from '@/core/dates/dates';
import { useZoneHere } from '@/domain/branches/branchZone';
import { useMinute } from '@/domain/live/clock/useMinute';
import type { DiningTable } from '../tables/types';
import { expectedMeanwhile, type Stay } from './expectedMeanwhile';
import { useReservationsAroundNow } from './useReservationsAroundNow';

const NONE: never[] = [];

/**
 * What to say of tables that are free, but spoken for: "Reserva 20:00", by table. Nothing for people
 * who may not see the reservations.
 */
export function useExpectedMeanwhile(
  stay: Stay,
  tables: readonly DiningTable[] = NONE,
): ReadonlyMap<string, string> {
  const zone = useZoneHere();
  const now = useMinute();
  const reservations = useReservationsAroundNow(now) ?? NONE;
  const expected = expectedMeanwhile(reservations, stay, tables, now);
  return new Map(
    [...expected].map(([id, { startAt }]) => [id, `Reserva ${formatTime(startAt, LOCALE, zone)}`]),
  );
}
