/*
 * Offers the steps that a reservation can take now and asks before those that can't be undone.
 * offeredActions decides what appears from the reservation, the permission to edit and the state
 * of useReservationActions, whose functions then carry out the step. Recording a charge, editing
 * and choosing a table open sheets on top of the buttons. The first two depend on state kept here,
 * the last on the hook.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { serviceNow } from '@/core/dates/serviceClock';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useChangedJustNow } from '@/core/timing/useChangedJustNow';
import { useZoneHere } from '@/domain/branches/branchZone';
import { paidDepositText } from '@/domain/room/reservations/paidDepositText';
import { useReservationSettings } from '@/domain/room/reservations/reservationQueries';
import type { Reservation } from '@/domain/room/reservations/types';
import { Button, Callout, confirmDestructive } from '@/ui';
import { space } from '@/ui/tokens';
import { ReservationFormSheet } from '../../ReservationFormSheet';
import { ASK_WHO_RETURNS } from '../cancelledNotice';
import { depositToReturn } from '../depositToReturn';
import { MAY_BE_HERE_MS, notDueYet } from '../notDueYet';
import { offeredActions } from '../offeredActions';
import { useReservationActions } from '../useReservationActions';
import type { FeeKind } from '../useReservationFeeForm';
import { FreeTablesSheet } from './FreeTablesSheet';
import { ReservationFeeSheet } from './ReservationFeeSheet';

/** Every step that the reservation can take now. */
export function ReservationActions({ reservation }: { reservation: Reservation }) {
  const { tableId, status, customerName, startAt } = reservation;
  const paid = paidDepositText(reservation);
  // The settings are wanted only for the hours of free cancellation, which matter only once a
  // deposit is paid.
  const { data: settings } = useReservationSettings(Boolean(paid));
  const steps = useReservationActions(reservation);
  const canEdit = useCan(PERMISSIONS.RESERVATION_EDIT);
  const timeZone = useZoneHere();
  const [fee, setFee] = useState<FeeKind | null>(null);
  const [isEditing, setEditing] = useState(false);
  const closeForm = () => setEditing(false);
  // The state of the running steps goes in along with the permission, so the offer is worked out
  // anew on each render.
  const offered = offeredActions(reservation, { ...steps, canEdit });
  // "Check-in" comes where "Confirmar" was, under a finger that taps twice.
  const isBusy = useChangedJustNow(status) || steps.isPending;
  // A colleague may end the reservation while something is being typed here.
  const isSheetOpen = fee !== null || isEditing;
  // An open sheet keeps the component going even when nothing is offered any more. Returning early
  // would unmount the sheet and lose what was typed.
  if (!isSheetOpen && !Object.values(offered).some(Boolean)) {
    // The answer to whoever cancelled it may have been lost.
    const isLeft = status === 'CANCELLED' && paid;
    return isLeft ? <Callout title={paid} description={ASK_WHO_RETURNS} /> : null;
  }

  const buttons = [
    { isOffered: offered.edit, title: 'Editar reserva', onPress: () => setEditing(true) },
    {
      isOffered: offered.chargeDeposit,
      title: 'Registrar depósito',
      onPress: () => setFee('deposito'),
    },
    {
      isOffered: offered.chargeNoShowFee,
      title: 'Registrar cargo por no-show',
      onPress: () => setFee('no-show'),
    },
  ].filter(({ isOffered }) => isOffered);
  // Confirming or checking in is the main button, and the others turn ghost beside it. With
  // neither, the first one left becomes primary: if editing and the deposit are offered, editing
  // is primary and the deposit ghost.
  const hasNextStep = offered.confirm || offered.checkIn;

  // Goes straight on when notDueYet gives no text, which allows for guests who come up to
  // MAY_BE_HERE_MS early. Otherwise its text opens the question. tableId may be null here, and the
  // hook can then ask for a table.
  function checkIn() {
    const due = notDueYet(startAt, serviceNow(), timeZone, MAY_BE_HERE_MS);
    const goOn = () => steps.checkIn(tableId);
    if (!due) return goOn();
    confirmDestructive({
      title: `¿${customerName} ya llegó?`,
      message: `${due} El check-in abre la cuenta ahora y deja de guardar la mesa para esa hora. No se puede deshacer.`,
      confirmLabel: 'Sentar ahora',
      onConfirm: goOn,
    });
  }

  function cancel() {
    const freeHours = settings?.reservationCancellationWindowHours;
    // With 24 free hours and a start in 10, 10 is less than 24, so the text says that the free
    // period is over. With a start in 30 hours it says that the deposit has to be returned.
    // Without a paid deposit it is empty and filtered out.
    const toReturn = depositToReturn(reservation, serviceNow(), freeHours);
    const message = 'Se libera la mesa y la reserva queda cerrada. No se puede deshacer.';
    confirmDestructive({
      title: `¿Cancelar la reserva de ${customerName}?`,
      message: [message, toReturn].filter(Boolean).join(' '),
      confirmLabel: 'Cancelar reserva',
      // The step gets the same hours that the question was based on.
      onConfirm: () => steps.cancelar(freeHours),
    });
  }

  // Its message is put together from up to three sentences. Guests who are already due and paid no
  // deposit leave only the middle one. Unlike the check-in, this asks every time and gives
  // notDueYet no allowance for coming early.
  function closeAsMissing() {
    confirmDestructive({
      title: `¿${customerName} no vino?`,
      message: [
        notDueYet(startAt, serviceNow(), timeZone),
        'Se cierra la reserva y, si hay cargo por no-show configurado, se aplica. No se puede deshacer.',
        paid && `${paid}: el cargo sale de ahí.`,
      ]
        .filter(Boolean)
        .join(' '),
      confirmLabel: 'Marcar no vino',
      onConfirm: steps.marcarNoShow,
    });
  }

  // The table sheet needs check-in to be on offer still, so it disappears once the reservation has
  // moved on. The fee and edit sheets stay until they are closed.
  return (
    <View style={styles.actions}>
      {offered.isConfirmBlocked ? (
        <Callout
          variant="warning"
          title="Falta registrar el depósito"
          description="Esta reserva exige un adelanto. Registralo y recién ahí se puede confirmar."
          action={
            offered.chargeDeposit
              ? { label: 'Registrar depósito', onPress: () => setFee('deposito') }
              : undefined
          }
        />
      ) : null}
      {offered.confirm ? (
        <Button
          title="Confirmar reserva"
          loading={isBusy}
          disabled={offered.isConfirmBlocked}
          onPress={steps.confirmar}
        />
      ) : null}
      {offered.checkIn ? <Button title="Check-in" loading={isBusy} onPress={checkIn} /> : null}
      {buttons.map(({ title, onPress }, index) => (
        <Button
          key={title}
          title={title}
          variant={hasNextStep || index > 0 ? 'ghost' : 'primary'}
          disabled={isBusy}
          onPress={onPress}
        />
      ))}
      {offered.noShow || offered.cancel ? (
        <View style={styles.endings}>
          {offered.noShow ? (
            <Button
              title="No vino"
              variant="secondary"
              fullWidth={false}
              disabled={isBusy}
              onPress={closeAsMissing}
            />
          ) : null}
          {offered.cancel ? (
            <Button
              title="Cancelar reserva"
              variant="dangerText"
              fullWidth={false}
              disabled={isBusy}
              onPress={cancel}
            />
          ) : null}
        </View>
      ) : null}
      {fee ? (
        <ReservationFeeSheet reservation={reservation} tipo={fee} onClose={() => setFee(null)} />
      ) : null}
      {isEditing ? (
        <ReservationFormSheet reservation={reservation} onSuccess={closeForm} onClose={closeForm} />
      ) : null}
      {steps.isChoosingTable && offered.checkIn ? (
        <FreeTablesSheet
          reservation={reservation}
          isSeating={steps.isPending}
          onChoose={steps.checkIn}
          onClose={steps.stopChoosingTable}
        />
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  actions: { gap: space.md },
  endings: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: space.md },
});
