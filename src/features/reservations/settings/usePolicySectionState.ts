/*
 * Holds the state of the deposit policy section: its text fields, whether they differ from the
 * stored policy, the check of the cancellation window, and the save. Submitting lays the touched
 * fields over the settings the caller passes in.
 */
import { useRecordForm } from '@/core/forms/useRecordForm';
import { addToast } from '@/core/notices/addToast';
import { useUpdateReservationPolicy } from '@/domain/room/reservations/reservationMutations';
import type { ReservationSettings } from '@/domain/room/reservations/types';
import { LIMITS, limitError } from './presets';
import { buildPolicyUpdatePayload, policyDirty, policyFields } from './settingsFields';

export function usePolicySectionState(settings: ReservationSettings) {
  const stored = policyFields(settings);
  // An amount cleared by hand sits in `changes` as empty text, so it still overrides the latest
  // stored amount and is sent as null.
  const { fields, changes, change, reset } = useRecordForm(stored);
  const update = useUpdateReservationPolicy();
  return {
    ...fields,
    change,
    reset,
    isDirty: policyDirty(fields, stored),
    hasError: Boolean(limitError(fields.cancelWindow, LIMITS.cancel)),
    /** What was not touched goes as it is stored now. The write tells of its failure. */
    submit: (latest: ReservationSettings) =>
      update
        .mutateAsync(buildPolicyUpdatePayload({ ...policyFields(latest), ...changes }))
        .then(
          () => void addToast({ title: 'Política de depósitos actualizada', color: 'success' }),
        ),
  };
}

export type PolicySectionState = ReturnType<typeof usePolicySectionState>;
