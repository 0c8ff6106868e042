/*
 * Shows upcoming reservations as one list with day headings, status chips and statistics above it.
 * The page state hook supplies the query, the rows and the chosen status, and this component turns
 * them into props for the shared list page. Its own state is only whether the creation sheet is
 * open. Each entry of the list is either a heading or a reservation, and Row decides which to
 * draw.
 */
import CalendarDays from 'lucide-react-native/icons/calendar-days';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { reservationStatusTone } from '@/domain/room/reservations/reservationLabels';
import type { ReservationStatus } from '@/domain/room/reservations/types';
import { ListPage } from '@/shell/pages/ListPage';
import { ChipGroup, RowSeparator, Text } from '@/ui';
import { space } from '@/ui/tokens';
import { ReservationStats } from '../components/ReservationStats';
import { ReservationFormSheet } from '../ReservationFormSheet';
import { ReservationRow } from './components/ReservationRow';
import type { ReservationListRow } from './reservationRows';
import { useReservationsPageState } from './useReservationsPageState';

/**
 * The chips need a value for "no filter", while the page state uses null. This one stands for null
 * on the way in and is turned back into null on the way out.
 */
const ALL = 'todas';

const FILTERS: { value: ReservationStatus | typeof ALL; label: string }[] = [
  { value: ALL, label: 'Todas' },
  { value: 'PENDING', label: 'Pendientes' },
  { value: 'CONFIRMED', label: 'Confirmadas' },
  { value: 'SEATED', label: 'Sentadas' },
  { value: 'CANCELLED', label: 'Canceladas' },
  { value: 'NO_SHOW', label: 'No vinieron' },
];

export function ReservationsListPage() {
  const page = useReservationsPageState();
  const { status, timeZone } = page;
  // Without this permission the create prop is false, so no creation action is passed to the list
  // page.
  const canCreate = useCan(PERMISSIONS.RESERVATION_CREATE);
  // The sheet is mounted only while this is true, so each opening begins with new component state.
  const [isCreating, setCreating] = useState(false);
  const closeForm = () => setCreating(false);
  return (
    <ListPage
      title="Reservas"
      summary={page.summary}
      create={
        canCreate && {
          label: 'Nueva reserva',
          emptyLabel: status ? undefined : 'Nueva reserva',
          // The same action serves the empty list, but its label is dropped there when a status is
          // chosen: an empty filter result does not mean that there are no reservations.
          onPress: () => setCreating(true),
        }
      }
      filters={
        <>
          <ChipGroup
            label="Estado"
            layout="horizontal"
            value={status ?? ALL}
            options={FILTERS}
            onChange={(next) => page.setStatus(next === ALL ? null : next)}
          />
          <ReservationStats resumen={page.resumen} countLabel="Próximas" />
        </>
      }
      query={page.query}
      rows={page.rows}
      separator="none"
      renderRow={(row) => <Row row={row} timeZone={timeZone} />}
      errorLabel="No se pudieron cargar las reservas."
      emptyLabel={
        status
          ? 'No hay reservas próximas con ese estado.'
          : 'No hay reservas próximas. Las pasadas se consultan en la Agenda.'
      }
      emptyIcon={CalendarDays}
    >
      {isCreating ? <ReservationFormSheet onSuccess={closeForm} onClose={closeForm} /> : null}
    </ListPage>
  );
}

function Row({ row, timeZone }: { row: ReservationListRow; timeZone: string }) {
  // Testing the reservation narrows the union, so the heading is known to be a string here.
  if (!row.reservation) {
    return (
      <Text variant="label" tone="muted" role="heading" style={styles.heading}>
        {row.heading}
      </Text>
    );
  }
  // Fields are passed one by one rather than as an object, which lets the memoized row compare
  // them by value. The first row of a day gets no separator, as the heading already divides it
  // from the day before.
  const { id, customerName, partySize, startAt, status } = row.reservation;
  const { label, color } = reservationStatusTone(status);
  return (
    <View>
      {row.isFirst ? null : <RowSeparator inset={60} />}
      <ReservationRow
        id={id}
        customerName={customerName}
        partySize={partySize}
        startAt={startAt}
        statusLabel={label}
        statusColor={color}
        timeZone={timeZone}
        hideDate
      />
    </View>
  );
}

const styles = StyleSheet.create({
  heading: { paddingTop: space.lg, paddingBottom: space.xs, textTransform: 'uppercase' },
});
