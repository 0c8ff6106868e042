import { useIsFocused } from 'expo-router';
import { useState } from 'react';
import { addDays, endOfDayIso, startOfDayIso } from '@/core/dates/calendarDate';
import { isoDateInTz, zonedWallTimeToUtcIso } from '@/core/dates/dates';
import { useZoneHere } from '@/domain/branches/branchZone';
import { useBusinessDay } from '@/domain/branches/useBusinessDay';
import { useMinute } from '@/domain/live/clock/useMinute';
import {
  agruparPorDia,
  buildDayOptions,
  contarPorDia,
  resumenReservas,
} from '@/domain/room/reservations/reservationDays';
import { useReservationsInRange } from '@/domain/room/reservations/reservationQueries';

const DAYS = 21;
const USUAL_TIME = '20:00';
const NONE: never[] = [];

/** The reservations of one day, chosen among 21 that are read at once. All by the branch's calendar. */
export function useReservationDay() {
  const timeZone = useZoneHere();
  const now = useMinute();
  const businessDayOf = useBusinessDay();
  const today = isoDateInTz(now, timeZone);
  const [date, setDate] = useState(today);
  // How many times 21 days people have gone back: last night's guests are looked up, too.
  const [stepsBack, setStepsBack] = useState(0);
  // Late in the night, the guests of the evening before may still come.
  const usualFirstDay = addDays(businessDayOf(now), -stepsBack * DAYS);
  // After midnight the evening that is still being served stays where it is, until people choose another.
  const isOvertaken = date < usualFirstDay;
  const firstDay = isOvertaken ? date : usualFirstDay;
  const lastDay = addDays(firstDay, DAYS - 1);
  const isInView = useIsFocused();
  const query = useReservationsInRange(
    { dateFrom: startOfDayIso(firstDay, timeZone), dateTo: endOfDayIso(lastDay, timeZone) },
    isInView,
  );
  const loaded = query.data ?? NONE;
  const reservations =
    agruparPorDia(loaded, timeZone).find((day) => day.date === date)?.items ?? NONE;
  return {
    date,
    setDate,
    timeZone,
    firstDay,
    dayOptions: buildDayOptions(firstDay, DAYS),
    conteoPorDia: contarPorDia(loaded, timeZone),
    isInPast: stepsBack > 0,
    showEarlierDays() {
      setStepsBack(stepsBack + 1);
      setDate(addDays(firstDay, -1));
    },
    showLaterDays() {
      setStepsBack(stepsBack - 1);
      setDate(addDays(lastDay, 1));
    },
    /** Where a new reservation begins. Nobody reserves for a day that is over. */
    newStartAt: date < today ? undefined : zonedWallTimeToUtcIso(date, USUAL_TIME, timeZone),
    query,
    reservations,
    resumen: resumenReservas(reservations),
  };
}

export type ReservationDayState = ReturnType<typeof useReservationDay>;
