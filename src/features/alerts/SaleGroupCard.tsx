import type { ReactNode } from 'react';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { Button, cardShadow, Text } from '@/ui';
import { colors, radius, space } from '@/ui/tokens';
import { SaleStatus } from './SaleStatus';
import { groupReason, type SaleGroup } from './saleGroups';
import { adviceFor, plural, sumOf } from './saleTexts';
import type { WayOn } from './useWaysOn';

type SaleGroupCardProps = {
  group: SaleGroup;
  disabled: boolean;
  wayOn: WayOn | null;
  onRetry: () => void;
  /** Each sale by itself, for whoever looks for one of them. */
  children: ReactNode;
};

/** Many sales that wait for the same: one choice settles them all. */
export function SaleGroupCard({ group, disabled, wayOn, onRetry, children }: SaleGroupCardProps) {
  const [isOpen, setOpen] = useState(false);
  const [{ status, obstacle }] = group;
  const advice = adviceFor(obstacle);
  const count = plural(group.length, 'venta');
  return (
    <>
      <View style={[styles.card, cardShadow]}>
        <View style={styles.row}>
          <View style={styles.grows}>
            <Text variant="subtitle">{formatCLP(sumOf(group))}</Text>
            <Text variant="caption" tone="faint">
              {count}
            </Text>
          </View>
          <SaleStatus status={status} />
        </View>
        <Text variant="caption" tone="danger">
          {groupReason(group)}
        </Text>
        {advice ? (
          <Text variant="caption" tone="muted">
            {advice}
          </Text>
        ) : null}
        {wayOn ? (
          <Button
            title={`${wayOn.title} (${count})`}
            size="md"
            disabled={disabled}
            onPress={wayOn.press}
          />
        ) : null}
        <View style={styles.buttons}>
          <Button
            title="Reintentar"
            variant="secondary"
            size="md"
            fullWidth={false}
            disabled={disabled}
            onPress={onRetry}
          />
          <Button
            title={isOpen ? 'Ocultar' : 'Ver una por una'}
            variant="ghost"
            size="md"
            fullWidth={false}
            onPress={() => setOpen(!isOpen)}
          />
        </View>
      </View>
      {isOpen ? children : null}
    </>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  grows: { flex: 1 },
  card: {
    gap: space.md,
    padding: space.md,
    borderRadius: radius.md,
    backgroundColor: colors.surface,
  },
  buttons: { flexDirection: 'row', justifyContent: 'space-between', gap: space.md },
});
