import { StyleSheet, View } from 'react-native';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { Card, confirmDestructive, Text } from '@/ui';
import { font, space } from '@/ui/tokens';
import { RemoveButton } from './RemoveButton';

/**
 * For who may not look into customers: the name of whoever the order is booked to, and the way to take them off
 * it. The next guest's order must not be theirs.
 */
export function AssignedCustomer({ name }: { name: string }) {
  const setCustomer = useActiveOrderStore((cart) => cart.setCustomer);
  return (
    <Card style={styles.card}>
      <View style={styles.texts}>
        <Text style={styles.title}>Cliente</Text>
        <Text variant="caption" tone="muted">
          {name}
        </Text>
      </View>
      <RemoveButton
        label="Quitar cliente"
        onPress={() =>
          confirmDestructive({
            title: `¿Quitar a ${name} de esta venta?`,
            message: 'Solo lo puede volver a poner quien ve a los clientes.',
            confirmLabel: 'Quitar',
            onConfirm: () => setCustomer(null),
          })
        }
      />
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  texts: { flex: 1, gap: 2 },
  title: { fontWeight: font.weight.bold },
});
