/*
 * Edits a branch's reservation settings in up to two sections and saves them with one button. Each
 * section hook keeps its own fields and reports whether it is dirty or has an error; the form
 * combines this for the footer. Saving reads the stored settings first, submits the changed
 * sections one after another, reads again, and only then resets the sections that were saved.
 */
import { useQueryClient } from '@tanstack/react-query';
import { readNow } from '@/core/cache/readNow';
import { showErrorToast } from '@/core/errors/errorToast';
import { keepBranchFor } from '@/core/session/changeBranch';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { asOneWrite } from '@/core/writes/asOneWrite';
import { reservationSettingsQuery } from '@/domain/room/reservations/reservationQueries';
import type { ReservationSettings } from '@/domain/room/reservations/types';
import { PlainPage } from '@/shell/pages/PlainPage';
import { FormFooter } from '@/ui';
import { AvailabilitySection } from './components/AvailabilitySection';
import { PolicySection } from './components/PolicySection';
import { SETTINGS_HEADER } from './settingsHeader';
import { useAvailabilitySectionState } from './useAvailabilitySectionState';
import { usePolicySectionState } from './usePolicySectionState';

type ReservationSettingsFormProps = {
  settings: ReservationSettings;
  canAvailability: boolean;
  canPolicy: boolean;
};

/** Mount it anew for another branch. */
export function ReservationSettingsForm({
  settings,
  canAvailability,
  canPolicy,
}: ReservationSettingsFormProps) {
  const client = useQueryClient();
  const availability = useAvailabilitySectionState(settings);
  const policy = usePolicySectionState(settings);
  const { run, isRunning } = useOneAtATime();
  // Both hooks run regardless, as hooks must, but a section people may not edit neither blocks the
  // button nor is saved.
  const shown = [...(canAvailability ? [availability] : []), ...(canPolicy ? [policy] : [])];
  const hasError = shown.some((section) => section.hasError);
  const changed = shown.filter((section) => section.isDirty);

  async function saveAll() {
    // A section goes as a whole: what a colleague has changed since this page was opened would be undone.
    const stored = reservationSettingsQuery(settings.locationId);
    // If this read fails, it is announced and nothing is written.
    const latest = await readNow(client, stored).catch((error) => {
      showErrorToast(error);
      throw error;
    });
    const saved: typeof changed = [];
    const failures: unknown[] = [];
    // One at a time, and a failure is collected instead of thrown, so the other section still gets
    // its turn.
    for (const section of changed) {
      await section.submit(latest).then(
        () => saved.push(section),
        (error) => failures.push(error),
      );
    }
    // Until the page knows what is stored, there would seem to be something left to save.
    const isRead = await readNow(client, stored).catch(() => null);
    // A section that failed keeps its input. If the second read fails, no section is reset, even
    // one that was saved.
    if (isRead) for (const section of saved) section.reset();
    // Thrown last, so that the sections that were saved have been reset by then. With two failures
    // only the first goes on to the caller.
    if (failures.length > 0) throw failures[0];
  }

  return (
    <PlainPage
      {...SETTINGS_HEADER}
      hasWork={changed.length > 0}
      footer={
        <FormFooter
          submitLabel={labelOf(hasError, changed.length > 0)}
          submitDisabled={hasError || changed.length === 0}
          submitting={isRunning}
          onSubmit={() => void run(() => keepBranchFor(asOneWrite(saveAll))).catch(() => undefined)}
        />
      }
    >
      {canAvailability ? <AvailabilitySection section={availability} /> : null}
      {canPolicy ? <PolicySection section={policy} /> : null}
    </PlainPage>
  );
}

/**
 * An error takes precedence over changes, as it disables the button even when there is something
 * to save.
 */
function labelOf(hasError: boolean, isChanged: boolean) {
  if (hasError) return 'Revisá los datos';
  return isChanged ? 'Guardar cambios' : 'Sin cambios';
}
