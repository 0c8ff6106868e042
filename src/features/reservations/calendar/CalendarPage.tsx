/*
 * Lists the reservations of one day by hour, with totals above and a way to add another. The day's
 * state comes from one hook: the chips change its date, and the rows, the totals and the start of
 * a new reservation follow from it. Pressing a row leads to that reservation, while the form opens
 * on this page.
 */
import { router } from 'expo-router';
import CalendarDays from 'lucide-react-native/icons/calendar-days';
import { useState } from 'react';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { ListPage } from '@/shell/pages/ListPage';
import { listSummary } from '@/ui';
import { ReservationStats } from '../components/ReservationStats';
import { ReservationFormSheet } from '../ReservationFormSheet';
import { AgendaRow } from './components/AgendaRow';
import { DayChips } from './components/DayChips';
import { useReservationDay } from './useReservationDay';

export function CalendarPage() {
  const day = useReservationDay();
  // The first row goes without a line above it, which is found by comparing objects. Rows must
  // therefore be the items of this array and not copies.
  const { reservations, resumen, timeZone } = day;
  const canCreate = useCan(PERMISSIONS.RESERVATION_CREATE);
  const [isCreating, setCreating] = useState(false);
  // Unmounts the form after saving or cancelling, so it opens afresh with the start of the day
  // then chosen.
  const closeForm = () => setCreating(false);
  return (
    <ListPage
      title="Agenda de reservas"
      description={
        resumen.reservas > 0
          ? `${listSummary(resumen.personas, null, 'personas', 'persona')} esperadas`
          : 'Reservas del día por hora'
      }
      create={canCreate && { label: 'Nueva reserva', onPress: () => setCreating(true) }}
      filters={
        <>
          <DayChips day={day} />
          <ReservationStats resumen={resumen} countLabel="Reservas" />
        </>
      }
      query={day.query}
      rows={reservations}
      separator="none"
      renderRow={(reservation) => (
        <AgendaRow
          reservation={reservation}
          timeZone={timeZone}
          showHairline={reservation !== reservations[0]}
          onPress={() =>
            router.navigate({ pathname: '/reservations/[id]', params: { id: reservation.id } })
          }
        />
      )}
      errorLabel="No se pudieron cargar las reservas."
      emptyLabel="Sin reservas para este día."
      emptyIcon={CalendarDays}
    >
      {isCreating ? (
        <ReservationFormSheet
          defaultStartAt={day.newStartAt}
          onSuccess={closeForm}
          onClose={closeForm}
        />
      ) : null}
    </ListPage>
  );
}
