import { StyleSheet, View } from 'react-native';
import type { InventoryItem } from '@/domain/stock/inventory/types';
import { QuantityField, RemoveButton, Text } from '@/ui';
import { SettlingRows } from '@/ui/list/SettlingRows';
import { space } from '@/ui/tokens';

type LineFieldsProps = {
  item: InventoryItem;
  quantity: string;
  /** Among those of its kind. */
  position: number;
  /** The recipe is being created as it is shown. */
  isBusy: boolean;
  onChange: (quantity: string) => void;
  onRemove: () => void;
};

export const LineFields = ({
  item,
  quantity,
  position,
  isBusy,
  onChange,
  onRemove,
}: LineFieldsProps) => (
  <View style={styles.line}>
    <View style={styles.field}>
      <QuantityField
        label={item.name}
        placeholder={`Cant. (${item.unit})`}
        unit={item.unit}
        inParts
        editable={!isBusy}
        value={quantity}
        onChangeText={onChange}
      />
    </View>
    {/* The placeholder is gone once somebody types, and 750 g are not 750 kg. */}
    <Text variant="caption" tone="muted" numberOfLines={1} style={styles.unit}>
      {item.unit}
    </Text>
    <SettlingRows order={position} style={styles.remove}>
      <RemoveButton label="Quitar esta línea" disabled={isBusy} onPress={onRemove} />
    </SettlingRows>
  </View>
);

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'flex-end', gap: space.sm },
  field: { flex: 1, minWidth: 0 },
  unit: { width: 48, paddingBottom: space.lg },
  // In the middle of the field's height.
  remove: { paddingBottom: space.xs },
});
