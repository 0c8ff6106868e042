import { StyleSheet, View } from 'react-native';
import { addToast } from '@/core/notices/addToast';
import { useAvailabilityIndex } from '@/domain/catalog/availability/availabilityQueries';
import { canAddUnits, remainingFor } from '@/domain/catalog/availability/headroom';
import type { DraftItem } from '@/domain/orders/types';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { Text } from '@/ui';
import { space } from '@/ui/tokens';
import { CartLine } from './CartLine';

type CartItemsListProps = {
  lineEdit: { canEdit: (line: DraftItem) => boolean; open: (line: DraftItem) => void };
  onEditNote: (line: DraftItem) => void;
};

export function CartItemsList({ lineEdit, onEditNote }: CartItemsListProps) {
  const items = useActiveOrderStore((cart) => cart.items);
  const updateQuantity = useActiveOrderStore((cart) => cart.updateQuantity);
  const availability = useAvailabilityIndex();
  if (items.length === 0) {
    return (
      <Text tone="muted" style={styles.empty}>
        La orden está vacía.
      </Text>
    );
  }
  return (
    <View>
      {items.map((line, index) => {
        const canAdd = canAddUnits(items, availability, line.productId);
        return (
          <CartLine
            key={line.localId}
            line={line}
            isFirst={index === 0}
            canAdd={canAdd}
            onQuantity={(quantity) => {
              if (quantity < line.quantity || canAdd) updateQuantity(line.localId, quantity);
              else tellStock(line.name, remainingFor(availability, line.productId));
            }}
            onEdit={lineEdit.canEdit(line) ? () => lineEdit.open(line) : undefined}
            onEditNote={() => onEditNote(line)}
          />
        );
      })}
    </View>
  );
}

/** Taps on a button that doesn't answer come in rows. */
const tellStock = (name: string, remaining: number | null) =>
  addToast({
    title: `Sin stock: máximo ${remaining} de ${name}`,
    color: 'warning',
    dedupeKey: 'no-stock',
  });

const styles = StyleSheet.create({
  empty: { paddingVertical: space.xxl, textAlign: 'center' },
});
