/*
 * A sheet for registering movements in a row, with the till's movements listed below the fields.
 * The form hook holds the fields, the PIN step, the sending and the list; the sheet itself keeps
 * only the chosen type and whether the last movement was saved. After each success the fields are
 * emptied and the sheet stays open. Cash out that needs approval swaps the whole sheet for a PIN
 * sheet until that step ends.
 */
import { useState } from 'react';
import type { CashMovementType, PosSession } from '@/domain/open-till/types';
import { ApprovalPinPanel } from '@/domain/sales/approvals/ApprovalPinPanel';
import { useColleaguesTill } from '@/domain/till/sessionOwnerLabel';
import { Button, FormSheet, MoneyTextField, Text, TextField, useAppColor } from '@/ui';
import { MovementCard } from './components/MovementCard';
import { MovementTypeChoice } from './components/MovementTypeChoice';
import { useCashMovementForm } from './useCashMovementForm';
import { useCashMovementTypes } from './useCashMovementTypes';

/** Registers one movement after the other, over the list of those that the till has. */
export function CashMovementListSheet({
  session,
  onClose,
}: {
  session: PosSession;
  onClose: () => void;
}) {
  const appColor = useAppColor();
  const whose = useColleaguesTill(session);
  const { canIn, canOut, can } = useCashMovementTypes();
  // Starts on cash in without looking at permissions. If that isn't allowed, the option and the
  // button are disabled until the user picks the other type.
  const [type, setType] = useState<CashMovementType>('CASH_IN');
  const [isSaved, setSaved] = useState(false);
  // The callback uses the very form that this call returns. That works because it runs after a
  // submit, when the constant has long been set; called during the hook itself, it would throw.
  const form = useCashMovementForm(session.id, {
    onRegistered() {
      // The type is left as it was, so several movements of one kind can be entered one after the
      // other.
      form.setAmount('');
      form.setReason('');
      setSaved(true);
    },
  });

  // Has to stay below the hooks, which must run in the same order on each render. The form's state
  // lives in this component and not in the fields, so amount and reason are still there when the
  // PIN step is cancelled. Closing the PIN sheet cancels that step only and doesn't close the
  // movements.
  if (form.pinStep.isAsking) {
    return (
      <FormSheet title="Autorizar egreso" onClose={form.pinStep.panel.onCancel}>
        <ApprovalPinPanel
          action="POS_CASH_OUT"
          subtitle="El egreso requiere autorización. Un gerente debe ingresar su PIN."
          {...form.pinStep.panel}
        />
      </FormSheet>
    );
  }
  return (
    <FormSheet
      title="Movimiento de caja"
      description={whose}
      onClose={() => !form.isPending && onClose()}
    >
      <MovementTypeChoice
        value={type}
        options={[
          { value: 'CASH_IN', label: 'Ingreso', color: appColor, disabled: !canIn },
          { value: 'CASH_OUT', label: 'Egreso', color: appColor, disabled: !canOut },
        ]}
        onChange={(next) => {
          // The message below the button belongs to the previous attempt, so a change of type
          // removes it, whether it was an error or a success.
          setType(next);
          setSaved(false);
          form.setError(null);
        }}
      />
      <MoneyTextField
        label="Monto (CLP)"
        placeholder="Ej. 5000"
        value={form.amount}
        onChangeText={form.setAmount}
      />
      <TextField
        label="Motivo (opcional)"
        placeholder="Ej. pago a proveedor…"
        value={form.reason}
        onChangeText={form.setReason}
      />
      <Button
        title="Registrar"
        loading={form.isPending}
        disabled={!can(type) || !Number(form.amount)}
        onPress={() => {
          // Without this, the success message of the last movement would still stand there while
          // the next one is being sent.
          setSaved(false);
          void form.submit(type);
        }}
      />
      {form.error || isSaved ? (
        <Text variant="caption" tone={form.error ? 'danger' : 'success'} aria-live="polite">
          {form.error ?? 'Movimiento registrado.'}
        </Text>
      ) : null}
      {form.movements.length > 0 ? (
        <Text variant="label" tone="muted">
          Movimientos de la caja
        </Text>
      ) : null}
      {form.movements.map((movement) => (
        <MovementCard key={movement.id} movement={movement} />
      ))}
    </FormSheet>
  );
}
