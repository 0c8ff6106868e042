import { useState } from 'react';
import { isoDateInTz } from '@/core/dates/dates';
import { useZoneHere } from '@/domain/branches/branchZone';
import { useBusinessDay } from '@/domain/branches/useBusinessDay';
import { useMinute } from '@/domain/live/clock/useMinute';
import { buildDayOptions } from '@/domain/room/reservations/reservationDays';
import {
  useAvailability,
  useReservationSettings,
} from '@/domain/room/reservations/reservationQueries';
import { clampPartySize, resumenDisponibilidad } from '@/domain/room/reservations/reservationSlots';
import type { ReservationSlot } from '@/domain/room/reservations/types';

const DAYS_AHEAD = 14;
const USUAL_PARTY = 2;
const NONE: never[] = [];

/** When a party could come, on a day of the branch's calendar. */
export function useAvailabilityCheck() {
  const branchZone = useZoneHere();
  const now = useMinute();
  const today = isoDateInTz(now, branchZone);
  const [chosenDate, setDate] = useState(today);
  // Left open over night, the screen goes on with the new day. What is free after midnight belongs to the one before.
  const isDayOver = chosenDate < useBusinessDay()(now);
  const date = isDayOver ? today : chosenDate;
  const [partySize, setPartySize] = useState(USUAL_PARTY);
  const [onlyFree, setOnlyFree] = useState(false);
  const [selected, setSelected] = useState<ReservationSlot | null>(null);
  const { data: settings } = useReservationSettings();
  const query = useAvailability({ date, partySize });
  const slots = query.data?.slots ?? NONE;
  const largestParty = settings?.maxReservationPartySize;
  return {
    date,
    setDate,
    dayOptions: buildDayOptions(today, DAYS_AHEAD),
    partySize,
    stepParty: (step: number) => setPartySize(clampPartySize(partySize + step, largestParty)),
    largestParty,
    isOff: settings?.reservationsEnabled === false,
    query,
    /** As the answer has it, which may know better than this device. */
    timeZone: query.data?.timeZone ?? branchZone,
    now,
    resumen: resumenDisponibilidad(slots),
    onlyFree,
    setOnlyFree,
    visibleSlots: onlyFree ? slots.filter(({ available }) => available) : slots,
    selected,
    setSelected,
  };
}

export type AvailabilityCheck = ReturnType<typeof useAvailabilityCheck>;
