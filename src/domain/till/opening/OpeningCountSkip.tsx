/*
 * Starts as a single button and unfolds into a form for the reason and, where required, an
 * approver with a PIN. It only gathers and checks the shape of what was typed; `onConfirm` passes
 * the decision up, and `isPending` and `error` come back as props. The form does not fold itself
 * after a success, so the parent has to take it off the screen.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { ApproverField } from '@/domain/sales/approvals/ApproverField';
import { useApproverSelection } from '@/domain/sales/approvals/useApproverSelection';
import { Button, Callout, Text, TextField } from '@/ui';
import { space } from '@/ui/tokens';

/**
 * Measured after trimming, so three spaces are no reason.
 */
const MIN_REASON_LENGTH = 3;
/**
 * Four to six digits and nothing else. The field strips other characters and cuts after the sixth,
 * so "12-34" arrives as "1234" and passes, while "123" keeps the button disabled.
 */
const PIN = /^\d{4,6}$/;

type OpeningCountSkipProps = {
  requireManagerPinToSkip: boolean;
  isPending: boolean;
  error: string | null;
  /**
   * `pin` and `approverUserId` are left out when no PIN is needed.
   */
  onConfirm: (reason: string, pin?: string, approverUserId?: string) => void;
};

/** The way past a required count, for which somebody has to give a reason. */
export function OpeningCountSkip({
  requireManagerPinToSkip: needsPin,
  isPending,
  error,
  onConfirm,
}: OpeningCountSkipProps) {
  // Cancelling only sets this back to false. Reason and PIN live beside it in this component, so
  // they are there again when the form is unfolded once more.
  const [isOpen, setOpen] = useState(false);
  const [reason, setReason] = useState('');
  const [pin, setPin] = useState('');
  // The second argument holds only while the form is unfolded and a PIN is needed; an approver is
  // of no use before that.
  const approval = useApproverSelection(PERMISSIONS.INVENTORY_ADJUST, isOpen && needsPin);
  const { approver } = approval;

  if (!isOpen) {
    return (
      <Button
        title="No puedo contar ahora — abrir sin contar"
        variant="ghost"
        onPress={() => setOpen(true)}
      />
    );
  }

  // Both parts are needed: the PIN field shows up only once an approver is chosen, but a PIN typed
  // earlier stays in state if the choice is undone.
  const isApproved = !needsPin || (approver !== null && PIN.test(pin));
  const confirm = () =>
    needsPin ? onConfirm(reason.trim(), pin, approver?.id) : onConfirm(reason.trim());
  return (
    <View style={styles.form}>
      <Callout
        variant="warning"
        title="Abrir sin contar"
        description="Queda registrado quién omitió el conteo y por qué. Contá apenas puedas."
      />
      <TextField
        label="Motivo (obligatorio)"
        placeholder="Ej: el encargado llega tarde, contamos a media mañana"
        multiline
        // It unfolds under the edge of a phone's screen.
        autoFocus
        editable={!isPending}
        value={reason}
        onChangeText={setReason}
      />
      {needsPin ? <ApproverField sel={approval} /> : null}
      {needsPin && approver ? (
        <TextField
          label="Código de quien autoriza"
          placeholder="••••"
          keyboardType="number-pad"
          secureTextEntry
          autoComplete="off"
          editable={!isPending}
          value={pin}
          onChangeText={(text) => setPin(text.replace(/\D/g, '').slice(0, 6))}
        />
      ) : null}
      {error ? (
        <Text tone="danger" aria-live="polite">
          {error}
        </Text>
      ) : null}
      <View style={styles.actions}>
        <View style={styles.action}>
          <Button
            title="Cancelar"
            variant="secondary"
            disabled={isPending}
            onPress={() => setOpen(false)}
          />
        </View>
        <View style={styles.action}>
          <Button
            title={isPending ? 'Verificando…' : 'Continuar sin contar'}
            // Whatever stands in the count above.
            sendsTyped={false}
            loading={isPending}
            disabled={reason.trim().length < MIN_REASON_LENGTH || !isApproved}
            onPress={confirm}
          />
        </View>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  form: { gap: space.lg },
  actions: { flexDirection: 'row', gap: space.sm },
  action: { flex: 1 },
});
