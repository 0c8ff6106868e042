/*
 * Form for recording what was charged for a reservation, as a deposit or for not showing up. The
 * kind picks the texts and also goes to the hook, which holds the fields, checks the amount and
 * submits, so this part only draws.
 */
import type { Reservation } from '@/domain/room/reservations/types';
import { Button, FormSheet, MoneyTextField, Text, TextField } from '@/ui';
import { type FeeKind, useReservationFeeForm } from '../useReservationFeeForm';

type ReservationFeeSheetProps = { reservation: Reservation; tipo: FeeKind; onClose: () => void };

/**
 * Keyed by FeeKind, so a new kind without its texts doesn't compile.
 */
const TEXTS: Record<FeeKind, { title: string; help: string; submit: string }> = {
  deposito: {
    title: 'Registrar depósito',
    help: 'Registrá el cobro del adelanto (efectivo, transferencia o tarjeta). Es el paso que destraba confirmar la reserva.',
    submit: 'Registrar depósito',
  },
  'no-show': {
    title: 'Registrar cargo por no-show',
    help: 'El cliente no vino y no había depósito del que descontar. Registrá acá lo que se le cobró.',
    submit: 'Registrar cargo',
  },
};

export function ReservationFeeSheet({ reservation, tipo, onClose }: ReservationFeeSheetProps) {
  const form = useReservationFeeForm(reservation, tipo, onClose);
  const { title, help, submit } = TEXTS[tipo];
  // The hint to tell whoever runs the till appears only where mayEnterCash is false. Otherwise the
  // form itself asks after recording whether the money goes into the till, and the hint would
  // contradict that.
  return (
    <FormSheet
      title={title}
      description={`Reserva de ${reservation.customerName}`}
      onClose={onClose}
    >
      <Text variant="caption" tone="muted">
        {help}
      </Text>
      <MoneyTextField label="Monto (CLP)" value={form.amount} onChangeText={form.setAmount} />
      <TextField
        label="Referencia (opcional)"
        placeholder="Efectivo, transferencia, auth tarjeta…"
        value={form.reference}
        onChangeText={form.setReference}
      />
      {form.mayEnterCash ? null : (
        <Text variant="caption" tone="muted">
          Registrarlo no lo suma a la caja: si es en efectivo, avisale a quien la maneja para que
          anote el ingreso.
        </Text>
      )}
      <Button
        title={submit}
        loading={form.isPending}
        disabled={!form.amountValid}
        onPress={form.submit}
      />
    </FormSheet>
  );
}
