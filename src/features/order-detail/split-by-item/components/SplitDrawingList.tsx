/*
 * Lists the order's items for assigning, under a line that names the part now receiving them.
 */
import { StyleSheet, View } from 'react-native';
import type { PosOrderItem } from '@/domain/orders/types';
import { Text } from '@/ui';
import { space } from '@/ui/tokens';
import type { SplitDrawing } from '../useSplitDrawing';
import { SplitItemRow } from './SplitItemRow';

type SplitDrawingListProps = { items: PosOrderItem[]; drawing: SplitDrawing };

/**
 * Rows get the whole drawing because each one both looks up its own part and assigns through it;
 * the list keeps no state.
 */
export const SplitDrawingList = ({ items, drawing }: SplitDrawingListProps) => (
  <View style={styles.list}>
    <Text variant="caption" tone="muted">
      {`Asignando a ${drawing.activeLabel}. Cada línea de varias unidades se asigna completa.`}
    </Text>
    {items.map((item) => (
      <SplitItemRow key={item.id} item={item} drawing={drawing} />
    ))}
  </View>
);

const styles = StyleSheet.create({
  list: { gap: space.sm },
});
