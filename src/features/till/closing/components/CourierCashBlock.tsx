/*
 * Asks how much cash each courier still holds for this till, and passes each typed text up with
 * the courier's id, keeping no state of its own. A failed read gives a callout with a retry, an
 * empty list gives nothing, and otherwise there is one field per courier.
 */
import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { useCan } from '@/core/permissions/grants';
import { Button, Callout, MoneyTextField, Text } from '@/ui';
import { space } from '@/ui/tokens';
import type { CarriedCash } from '../useCarriedCash';
import { ClosingBlock } from './ClosingBlock';

type CourierCashBlockProps = {
  couriers: readonly CarriedCash[];
  /** Nobody could read them. */
  isUnknown: boolean;
  onRetry: () => void;
  /** Whoever counts blind learns no sums of the till here. */
  isBlind: boolean;
  /**
   * Receives the text as typed; the caller decides whether it is too much and sends that back as
   * isTooMuch.
   */
  onChange: (courierId: string, kept: string) => void;
  /** Called before another screen opens. */
  onLeave: () => void;
};

/** Cash that the till answers for, and that is not in its drawer. */
export function CourierCashBlock({
  couriers,
  isUnknown,
  onRetry,
  isBlind,
  onChange,
  onLeave,
}: CourierCashBlockProps) {
  // Only changes the wording: with the permission the cash is said to be missing from this till,
  // without it to be added to the count.
  const mayForce = useCan('POS_CLOSE_SESSION_FORCE');
  // One open courier is enough to change the description for the whole block and to offer the
  // button that leads to the couriers.
  const maySettle = couriers.some(({ isOpen }) => isOpen);
  // Has to come before the check for an empty list, or a failed read without rows would look as if
  // no courier held cash.
  if (isUnknown) {
    return (
      <Callout
        variant="warning"
        title="No pudimos ver qué tienen los repartidores"
        description="El efectivo que alguno todavía no entregó va a figurar como faltante."
        action={{ label: 'Reintentar', onPress: onRetry }}
      />
    );
  }
  if (couriers.length === 0) return null;
  // In a blind count the collected sum is left out for couriers who are not open, while it stays
  // visible for the open ones.
  return (
    <ClosingBlock
      title="Efectivo con repartidores"
      description={
        maySettle
          ? 'Si ya están acá, cerrá su cuenta antes de contar. Lo que todavía tengan se suma a lo que cuentes en el cajón.'
          : `Cobraron pedidos de esta caja. Anotá lo que todavía no entregaron: ${
              mayForce ? 'falta en esta caja' : 'se suma a lo que cuentes en el cajón'
            }, y queda en las notas “sin comprobar”.`
      }
    >
      {couriers.map(({ courierId, name, cash, kept, isOpen, isTooMuch }) => (
        <View key={courierId} style={styles.courier}>
          <MoneyTextField
            label={`Todavía tiene ${name}`}
            placeholder="0"
            value={kept}
            error={isTooMuch ? 'Es más de lo que cobró en efectivo para esta caja.' : undefined}
            onChangeText={(text) => onChange(courierId, text)}
          />
          {isBlind && !isOpen ? null : (
            <Text variant="caption" tone="muted">
              {`Cobró ${formatCLP(cash)} en efectivo`}
            </Text>
          )}
        </View>
      ))}
      {maySettle ? (
        <Button
          title="Ir a Repartidores"
          variant="secondary"
          onPress={() => {
            // Leaving comes first, so the caller can put its sheet away before the couriers screen
            // opens.
            onLeave();
            router.navigate('/online/couriers');
          }}
        />
      ) : null}
    </ClosingBlock>
  );
}

const styles = StyleSheet.create({ courier: { gap: space.xs } });
