import type { Reservation } from '@/domain/room/reservations/types';
import { Button, ChipGroup, FormSheet, MoneyTextField, Text, TextField } from '@/ui';
import { type FeeKind, PAID_WITH, useReservationFeeForm } from '../useReservationFeeForm';

type ReservationFeeSheetProps = { reservation: Reservation; tipo: FeeKind; onClose: () => void };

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
      <ChipGroup
        label="Cómo se pagó"
        value={form.paidWith}
        options={PAID_WITH.map((name) => ({ value: name, label: name }))}
        onChange={form.setPaidWith}
      />
      <TextField
        label="Referencia (opcional)"
        placeholder="N° de transferencia, auth tarjeta…"
        value={form.reference}
        onChangeText={form.setReference}
      />
      <Text variant="caption" tone="muted">
        {form.entersCash
          ? 'Si es en efectivo, el ingreso queda anotado en la caja.'
          : 'Registrarlo no lo suma a la caja: si es en efectivo, avisale a quien la maneja para que anote el ingreso.'}
      </Text>
      <Button
        title={form.paidWith ? submit : 'Elegí cómo se pagó'}
        loading={form.isPending}
        disabled={!form.amountValid || !form.paidWith}
        onPress={form.submit}
      />
    </FormSheet>
  );
}
