/*
 * Form for a single cash movement of one till. The permission hook decides which types are offered
 * and which can be used, while the form hook holds amount, reason, error and PIN step and does the
 * sending. Once a movement is registered, the form shows a toast, tells its owner and closes.
 * While a PIN is asked for, the PIN panel takes the place of the fields.
 */
import ArrowDownLeft from 'lucide-react-native/icons/arrow-down-left';
import ArrowUpRight from 'lucide-react-native/icons/arrow-up-right';
import { useState } from 'react';
import { addToast } from '@/core/notices/addToast';
import type { CashMovementType, PosSession } from '@/domain/open-till/types';
import { ApprovalPinPanel } from '@/domain/sales/approvals/ApprovalPinPanel';
import { useColleaguesTill } from '@/domain/till/sessionOwnerLabel';
import { Button, FormSheet, MoneyTextField, Text, TextField } from '@/ui';
import { colors } from '@/ui/tokens';
import { MovementTypeChoice } from './components/MovementTypeChoice';
import { useCashMovementForm } from './useCashMovementForm';
import { useCashMovementTypes } from './useCashMovementTypes';

/**
 * The order counts: the first entry that is left after filtering is the type the form falls back
 * to.
 */
const TYPES = [
  { value: 'CASH_IN', label: 'Entrada', color: colors.success, icon: ArrowDownLeft },
  { value: 'CASH_OUT', label: 'Salida', color: colors.danger, icon: ArrowUpRight },
] as const;

type CashMovementFormProps = {
  session: PosSession;
  /**
   * Only a wish: it is read once, when the form mounts, and is passed over if the user may not
   * register that type.
   */
  initialType?: CashMovementType;
  /** Something was registered. */
  onDone: () => void;
  /**
   * Also called when the PIN step is cancelled, in which case onDone is not.
   */
  onClose: () => void;
};

/** Registers one movement and closes. */
export function CashMovementForm({ session, initialType, onDone, onClose }: CashMovementFormProps) {
  const whose = useColleaguesTill(session);
  const { canIn, showsOut, can } = useCashMovementTypes();
  const [chosen, setChosen] = useState(initialType);
  // Cash out may be listed and still be disabled, since showing it and being allowed to use it are
  // separate answers of the hook.
  const options = TYPES.filter(({ value }) => (value === 'CASH_IN' ? canIn : showsOut)).map(
    (option) => ({ ...option, disabled: !can(option.value) }),
  );
  // Worked out on each render rather than stored, so it follows permissions that change while the
  // form is open. If CASH_OUT was chosen but can't be used and CASH_IN is offered, the type is
  // CASH_IN; with no options at all it is CASH_IN, too.
  const type = chosen && can(chosen) ? chosen : (options[0]?.value ?? 'CASH_IN');
  const form = useCashMovementForm(session.id, {
    onRegistered() {
      addToast({ title: 'Movimiento registrado', color: 'success' });
      onDone();
      onClose();
    },
    onPinCancelled: onClose,
  });

  function submit() {
    // An empty amount becomes 0 and an unreadable one NaN, so both stop here along with a plain
    // zero.
    if (!Number(form.amount)) return form.setError('Ingresá un monto válido.');
    // The fallback type may itself be one that isn't allowed, for instance when a disabled cash
    // out is the only option, so having a type doesn't yet mean that it can be sent.
    if (!can(type)) {
      return form.setError('No tenés permiso para registrar este tipo de movimiento.');
    }
    // Nothing waits for the result here: success arrives through onRegistered, and a failure shows
    // up in form.error.
    void form.submit(type);
  }

  return (
    // Whoever left now would not hear whether the money was booked.
    <FormSheet
      title="Movimiento de caja"
      description={whose}
      onClose={() => !form.isPending && onClose()}
    >
      {form.pinStep.isAsking ? (
        <ApprovalPinPanel
          action="POS_CASH_OUT"
          subtitle="Un egreso de caja requiere autorización de un gerente."
          {...form.pinStep.panel}
        />
      ) : (
        <>
          <MovementTypeChoice value={type} options={options} onChange={setChosen} />
          <MoneyTextField
            label="Monto"
            placeholder="0"
            // Back from the PIN, there is nothing left to type.
            autoFocus={!form.isPending}
            value={form.amount}
            onChangeText={form.setAmount}
          />
          <TextField
            label="Motivo"
            placeholder="Ej. Compra de insumos, retiro…"
            value={form.reason}
            onChangeText={form.setReason}
          />
          {form.error ? (
            <Text variant="caption" tone="danger" aria-live="polite">
              {form.error}
            </Text>
          ) : null}
          <Button title="Registrar movimiento" loading={form.isPending} onPress={submit} />
        </>
      )}
    </FormSheet>
  );
}
