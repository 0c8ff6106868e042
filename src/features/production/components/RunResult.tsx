/*
 * Lists how a finished run changed the stock, one line per movement. An empty list is a case of
 * its own: the run counts as done but its answer was lost, so the card points to the movements
 * page instead.
 */
import { StyleSheet, View } from 'react-native';
import { formatQuantity } from '@/core/text/quantity';
import { Card, Text, tabularNums } from '@/ui';
import { font, space } from '@/ui/tokens';
import type { ProductionRun } from '../types';

/** What the last run did to the stock. */
export const RunResult = ({ run: { movements } }: { run: ProductionRun }) => (
  <Card style={styles.panel}>
    <Text role="heading" style={styles.strong}>
      Producción registrada
    </Text>
    {movements.length === 0 ? (
      <Text variant="caption" tone="muted">
        La conexión se cortó antes de la respuesta. El detalle está en Movimientos.
      </Text>
    ) : null}
    {movements.map(({ inventoryItemId, inventoryItemName, delta }) => {
      // The plus sign is added by hand for gains. Anything else takes the danger tone and appears
      // just as formatQuantity gives it.
      const isAdded = Number(delta) > 0;
      return (
        <View key={inventoryItemId} style={styles.line}>
          <Text numberOfLines={1} style={styles.name}>
            {inventoryItemName}
          </Text>
          <Text tone={isAdded ? 'success' : 'danger'} style={[styles.strong, tabularNums]}>
            {`${isAdded ? '+' : ''}${formatQuantity(delta)}`}
          </Text>
        </View>
      );
    })}
  </Card>
);

const styles = StyleSheet.create({
  panel: { gap: space.sm },
  line: { flexDirection: 'row', gap: space.md },
  name: { flex: 1 },
  strong: { fontWeight: font.weight.bold },
});
