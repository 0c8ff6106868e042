/*
 * Decides between the settings form and a placeholder page for the current branch. The form
 * appears only once the loaded settings belong to that branch; until then the state of the query
 * selects a skeleton, an error with a retry, or a notice that there are none.
 */
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { canEditReservationPolicy } from '@/domain/room/reservations/reservationActions';
import { useReservationSettings } from '@/domain/room/reservations/reservationQueries';
import { PlainPage } from '@/shell/pages/PlainPage';
import { pageState } from '@/shell/pages/pageQuery';
import { FormSkeleton, StateView } from '@/ui';
import { ReservationSettingsForm } from './ReservationSettingsForm';
import { SETTINGS_HEADER } from './settingsHeader';

export function ReservationSettingsPage() {
  const query = useReservationSettings();
  const branchId = useCurrentBranchId();
  const canAvailability = useCan(PERMISSIONS.RESERVATION_MANAGE_AVAILABILITY);
  const canManageSettings = useCan(PERMISSIONS.RESERVATION_MANAGE_SETTINGS);
  const { data: settings } = query;
  // What was read from one branch must never be saved into another.
  if (settings && settings.locationId === branchId) {
    // The key mounts the form anew when the branch changes, so typed but unsaved values are not
    // carried over to another branch.
    return (
      <ReservationSettingsForm
        key={settings.locationId}
        settings={settings}
        canAvailability={canAvailability}
        canPolicy={canEditReservationPolicy({ canManageSettings })}
      />
    );
  }
  // Settings of another branch also end up here, not just missing ones.
  const state = pageState(query);
  return (
    <PlainPage {...SETTINGS_HEADER}>
      {state === 'loading' ? (
        <FormSkeleton />
      ) : (
        <StateView
          error={state === 'failed'}
          errorLabel="No se pudo cargar la configuración. ¿La sucursal tiene settings creados?"
          onRetry={() => void query.refetch()}
          empty
          emptyLabel="Esta sucursal aún no tiene configuración de reservas."
        />
      )}
    </PlainPage>
  );
}
