/*
 * Holds the status filter of the reservations page and derives its rows, statistics and summary
 * from one query. The minute clock feeds both the start of the query and the day that is called
 * today.
 */
import { useIsFocused } from 'expo-router';
import { useState } from 'react';
import { startOfDayIso } from '@/core/dates/calendarDate';
import { isoDateInTz } from '@/core/dates/dates';
import { useZoneHere } from '@/domain/branches/branchZone';
import { useBusinessDay } from '@/domain/branches/useBusinessDay';
import { useMinute } from '@/domain/live/clock/useMinute';
import { agruparPorDia, resumenReservas } from '@/domain/room/reservations/reservationDays';
import { useReservations } from '@/domain/room/reservations/reservationQueries';
import type { ReservationStatus } from '@/domain/room/reservations/types';
import { listSummary } from '@/ui';
import { reservationRows } from './reservationRows';

const NONE: never[] = [];

/**
 * What is reserved from the beginning of today, by the branch's calendar. After midnight that of the evening before
 * stays with it, for as long as its guests may come.
 */
export function useReservationsPageState() {
  const timeZone = useZoneHere();
  const [status, setStatus] = useState<ReservationStatus | null>(null);
  const now = useMinute();
  const businessDayOf = useBusinessDay();
  // This is the calendar day, used for headings only. If at 01:00 on 2 May the business day is
  // still 1 May, the query starts on 1 May, but "Hoy" stands above 2 May.
  const hoy = isoDateInTz(now, timeZone);
  const isInView = useIsFocused();
  const query = useReservations(
    { dateFrom: startOfDayIso(businessDayOf(now), timeZone), ...(status && { status }) },
    { isInView },
  );
  // Before there is data the list is empty and the total undefined.
  const { items: reservations = NONE, total } = query.data ?? {};
  return {
    status,
    setStatus,
    query,
    timeZone,
    rows: reservationRows(agruparPorDia(reservations, timeZone), hoy),
    resumen: resumenReservas(reservations),
    summary: listSummary(reservations.length, total, 'reservas', 'reserva'),
  };
}
