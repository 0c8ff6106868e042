/*
 * Draws the stock after recent movements as a line, with the lowest and highest balance below.
 * stockBalanceSeries prepares the numbers, and where it finds no trend the card is left out.
 */
import { StyleSheet, View } from 'react-native';
import { formatQuantity, withUnit } from '@/core/text/quantity';
import type { InventoryMovement } from '@/domain/stock/inventory/types';
import { Card, Sparkline, Text, tabularNums } from '@/ui';
import { space } from '@/ui/tokens';
import { stockBalanceSeries } from '../movements/stockBalanceSeries';

type StockTrendProps = { movements: readonly InventoryMovement[]; unit: string; tone: string };

export function StockTrend({ movements, unit, tone }: StockTrendProps) {
  const series = stockBalanceSeries(movements);
  const [first, last] = [series[0], series.at(-1)];
  // Compared with undefined because a balance of 0 is valid. It also keeps the empty series from
  // Math.min and Math.max, which would give infinities.
  if (first === undefined || last === undefined) return null;
  const amount = (quantity: number) => withUnit(quantity, unit);
  // Balances of 12, 9 and 4 read as going from 12 to 4, with a minimum of 4 and a maximum of 12.
  // The count is that of the series, so movements without a readable balance are not in it.
  return (
    <Card style={styles.card}>
      <View style={styles.ends}>
        <Text variant="label" tone="muted">
          Evolución del stock
        </Text>
        <Text variant="caption" tone="faint">
          {`${series.length} movimientos`}
        </Text>
      </View>
      <Sparkline
        data={series}
        color={tone}
        label={`Evolución del stock: de ${formatQuantity(first)} a ${amount(last)} en los últimos ${series.length} movimientos.`}
      />
      <View style={styles.ends}>
        <Text variant="caption" tone="muted" style={tabularNums}>
          {`mín ${amount(Math.min(...series))}`}
        </Text>
        <Text variant="caption" tone="muted" style={tabularNums}>
          {`máx ${amount(Math.max(...series))}`}
        </Text>
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { gap: space.sm },
  ends: { flexDirection: 'row', justifyContent: 'space-between', gap: space.md },
});
