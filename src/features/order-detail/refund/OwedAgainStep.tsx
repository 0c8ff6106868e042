import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { useCan } from '@/core/permissions/grants';
import { ApprovalPinPanel } from '@/domain/sales/approvals/ApprovalPinPanel';
import { Button, Text } from '@/ui';
import { useKeptClear } from '@/ui/toast/keptClear';
import { space } from '@/ui/tokens';
import type { OwedAgain } from './findOwedAgain';
import { useTakeOff } from './useTakeOff';

type OwedAgainStepProps = {
  orderId: string;
  again: OwedAgain;
  /** Gets whether it was taken off. */
  onDone: (isTakenOff: boolean) => void;
  /** Gets what is left of it by now: others have charged some. */
  onChanged: (now: OwedAgain | null) => void;
};

/**
 * Only for `refundsAreOwedAgain`. After a refund, only people know whether the guest pays in another way, or has given
 * the dish back.
 */
export function OwedAgainStep({ orderId, again, onDone, onChanged }: OwedAgainStepProps) {
  const mayDiscount = useCan('POS_APPLY_DISCOUNT');
  const { approval, isPending, takeOff } = useTakeOff(
    orderId,
    again,
    () => onDone(true),
    onChanged,
  );
  const sum = formatCLP(again.owed);
  const question = useKeptClear();
  if (approval.isAsking) {
    return (
      <ApprovalPinPanel
        {...approval.panel}
        subtitle="Descuento grande: un gerente debe autorizar con su PIN."
      />
    );
  }
  return (
    <>
      <View ref={question} style={styles.question}>
        <Text variant="subtitle">{`¿El cliente todavía paga ${sum}?`}</Text>
        <Text tone="muted">
          {`El reembolso está hecho, y la orden vuelve a deber esos ${sum}. Si el cliente los paga con otro medio, cobralos. Si no, descontalos para poder completar la venta.`}
        </Text>
      </View>
      {mayDiscount ? (
        <Button title={`No, descontar ${sum}`} loading={isPending} onPress={takeOff} />
      ) : (
        <Text tone="muted">Los descuenta quien pueda aplicar descuentos.</Text>
      )}
      <Button
        title="Sí, falta cobrarlos"
        variant="secondary"
        disabled={isPending}
        onPress={() => onDone(false)}
      />
    </>
  );
}

const styles = StyleSheet.create({ question: { gap: space.lg } });
