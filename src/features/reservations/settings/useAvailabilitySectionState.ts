/*
 * Holds the state of the availability section: the text fields, whether they differ from the
 * stored settings, whether one is out of bounds, and the save. The stored fields are worked out
 * again on each render, and the form supplies what was changed on top. The caller hands the newest
 * settings to submit.
 */
import { useRecordForm } from '@/core/forms/useRecordForm';
import { addToast } from '@/core/notices/addToast';
import { useUpdateReservationAvailability } from '@/domain/room/reservations/reservationMutations';
import type { ReservationSettings } from '@/domain/room/reservations/types';
import { LIMITS, limitError } from './presets';
import {
  availabilityDirty,
  availabilityFields,
  buildAvailabilityUpdatePayload,
} from './settingsFields';

export function useAvailabilitySectionState(settings: ReservationSettings) {
  const stored = availabilityFields(settings);
  // Kept apart from `fields` for submit: if the stored slot went from 90 to 60 while someone
  // edited the lead time here, the request carries 60 and the new lead time.
  const { fields, changes, change, reset } = useRecordForm(stored);
  const update = useUpdateReservationAvailability();
  return {
    ...fields,
    change,
    reset,
    isDirty: availabilityDirty(fields, stored),
    hasError: Boolean(
      limitError(fields.lead, LIMITS.lead) ??
        limitError(fields.slot, LIMITS.slot) ??
        limitError(fields.maxParty, LIMITS.party),
    ),
    /** What was not touched goes as it is stored now. The write tells of its failure. */
    submit: (latest: ReservationSettings) =>
      update
        .mutateAsync(buildAvailabilityUpdatePayload({ ...availabilityFields(latest), ...changes }))
        .then(() => void addToast({ title: 'Disponibilidad actualizada', color: 'success' })),
  };
}

export type AvailabilitySectionState = ReturnType<typeof useAvailabilitySectionState>;
