import { useState } from 'react';
import { isoDateInTz } from '@/core/dates/dates';
import { serviceNow } from '@/core/dates/serviceClock';
import { useRecordForm } from '@/core/forms/useRecordForm';
import { useZoneHere } from '@/domain/branches/branchZone';
import { checkReservation } from '@/domain/room/reservations/checkReservation';
import { guestTextProblems } from '@/domain/room/reservations/guestTexts';
import { useReservationSettings } from '@/domain/room/reservations/reservationQueries';
import { clampPartySize } from '@/domain/room/reservations/reservationSlots';
import type { Reservation } from '@/domain/room/reservations/types';
import { addMinutes, durationMinutes, isoToWallParts } from '@/domain/room/reservations/wallClock';
import { useMissingTables } from '../useMissingTables';
import { partySizeProblem, smallestLimit } from './partyLimits';
import { buildDurationOptions, buildTimeOptions, startAtTime } from './reservationTimes';
import { useManageReservation } from './useManageReservation';

const USUAL_PARTY = 2;
const USUAL_TIME = '20:00';
const USUAL_STAY = 90;

export type ReservationToForm = {
  /** Edits this one instead of making a new one. */
  reservation?: Reservation;
  defaultStartAt?: string;
  /** Of a free slot: its start is offered, too, whatever the clock shows then. */
  defaultEndAt?: string;
  defaultTableId?: string;
  /** Beside the branch's own limit; 0 for none. */
  maxPartySize?: number;
  onSuccess: () => void;
};

/** All dates and times are those of the branch's clocks, wherever the device is. */
export function useReservationFormState({
  reservation,
  defaultStartAt,
  defaultEndAt,
  defaultTableId = '',
  maxPartySize = 0,
  onSuccess,
}: ReservationToForm) {
  const zone = useZoneHere();
  // Not a running clock: a chosen time must not vanish while people type.
  const [now, setNow] = useState(serviceNow);
  const today = isoDateInTz(now, zone);
  const { data: settings } = useReservationSettings();
  const missingTables = useMissingTables();
  const saving = useManageReservation(reservation);

  const { startAt: givenStart, endAt: givenEnd } = reservation ?? {
    startAt: defaultStartAt,
    endAt: defaultEndAt,
  };
  const given = givenStart ? isoToWallParts(givenStart, zone) : undefined;
  const { fields, changes, change, isChanged } = useRecordForm({
    customerName: reservation?.customerName ?? '',
    customerPhone: reservation?.customerPhone ?? '',
    partySize: reservation?.partySize ?? USUAL_PARTY,
    date: given?.date ?? today,
    time: given?.time ?? USUAL_TIME,
    stay: (givenStart && givenEnd && durationMinutes(givenStart, givenEnd)) || USUAL_STAY,
    notes: reservation?.notes ?? '',
  });
  const { date, stay, partySize } = fields;

  const leadMinutes = settings?.reservationLeadTimeMinutes ?? 0;
  const notice = { now, leadMinutes: reservation ? 0 : leadMinutes, zone };
  const timeOptions = buildTimeOptions({ date, ...notice, given: givenEnd ? given : undefined });
  const isOffered = (start: string) => timeOptions.some(({ value }) => value === start);
  // The usual start may be past or too close: until people choose one, it is the next that is offered.
  const isUsualStart = !givenEnd && changes.time === undefined;
  const [next] = timeOptions;
  const time = isUsualStart && next && !isOffered(fields.time) ? next.value : fields.time;

  const isGivenStart = date === given?.date && time === given.time;
  const startAt = givenStart && isGivenStart ? givenStart : startAtTime({ date, time }, notice);
  const endAt = addMinutes(startAt, stay);
  const { values, problem } = checkReservation({
    ...fields,
    startAt,
    endAt,
    tableId: reservation ? '' : defaultTableId,
  });

  const textProblems = guestTextProblems(fields);

  const largestParty = smallestLimit(maxPartySize, settings?.maxReservationPartySize);
  const partyProblem = partySizeProblem(partySize, maxPartySize, largestParty);
  const isTimeOffered = isOffered(time);
  const canSubmit = values !== undefined && !partyProblem && !saving.isPending && isTimeOffered;
  // The server refuses it then, and gives no reason, or a wrong one.
  const branchProblem =
    settings?.reservationsEnabled === false
      ? 'Las reservas están apagadas en esta sucursal. Se prenden en Configuración de reservas.'
      : missingTables;
  // Without any time to choose from, the form says so in their place.
  const timeProblem =
    isTimeOffered || timeOptions.length === 0 ? undefined : 'Elegí la hora de inicio.';

  async function submit() {
    if (!values || !canSubmit) return;
    if (await saving.submit(values, changes)) onSuccess();
  }

  return {
    ...fields,
    time,
    change,
    isChanged,
    chooseDate(next: string) {
      setNow(serviceNow());
      change({ date: next });
    },
    stepParty: (step: number) =>
      change({ partySize: clampPartySize(partySize + step, largestParty) }),
    today,
    endTime: isoToWallParts(endAt, zone).time,
    leadMinutes,
    largestParty,
    timeOptions,
    durationOptions: buildDurationOptions(settings?.reservationSlotDurationMinutes),
    textProblems,
    error: branchProblem ?? partyProblem ?? problem ?? timeProblem,
    /** Nobody has done anything wrong yet: the name is still to come. */
    isReminder: !branchProblem && !partyProblem && fields.customerName === '',
    canSubmit,
    isPending: saving.isPending,
    submit: () => void submit(),
  };
}
