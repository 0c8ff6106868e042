import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import type { OfflineSale } from '@/domain/sales/offline-queue/offlineSales';
import { useOfflineSales } from '@/domain/sales/offline-queue/useOfflineSales';
import { Badge, Button, cardShadow, PosBottomSheet, Text } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, radius, space } from '@/ui/tokens';
import { discardWithUndo } from './discardWithUndo';

/** The sales that wait for the server, with a retry or an end for each. */
export function OfflineSalesSheet({ onClose }: { onClose: () => void }) {
  const { sales, failedCount, isBusy, retryAll, retryOne, discard } = useOfflineSales();
  return (
    <PosBottomSheet visible onClose={onClose} title="Ventas sin conexión">
      {sales.length === 0 ? (
        <Text tone="muted">No hay ventas pendientes de sincronizar.</Text>
      ) : (
        <>
          <View style={styles.row}>
            <Text variant="caption" tone="muted" style={styles.grows}>
              {countText(sales.length, failedCount)}
            </Text>
            <Button
              title="Reintentar todo"
              size="md"
              fullWidth={false}
              loading={isBusy}
              onPress={retryAll}
            />
          </View>
          {sales.map((sale) => (
            <SaleCard
              key={sale.key}
              sale={sale}
              disabled={isBusy}
              onRetry={() => retryOne(sale)}
              onDiscard={() => void discardWithUndo(sale, discard)}
            />
          ))}
        </>
      )}
    </PosBottomSheet>
  );
}

type SaleCardProps = {
  sale: OfflineSale;
  disabled: boolean;
  onRetry: () => void;
  onDiscard: () => void;
};

function SaleCard({ sale, disabled, onRetry, onDiscard }: SaleCardProps) {
  return (
    <View style={[styles.card, cardShadow]}>
      <View style={styles.row}>
        <View style={styles.grows}>
          <Text variant="subtitle">{formatCLP(sale.total)}</Text>
          <Text variant="caption" tone="faint">
            {contentText(sale)}
          </Text>
        </View>
        {sale.status === 'failed' ? (
          <Badge label="Con error" color={colors.danger} />
        ) : (
          <Badge label="Pendiente" />
        )}
      </View>
      {sale.error ? (
        <Text variant="caption" tone="danger" numberOfLines={2}>
          {sale.error}
        </Text>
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
        <Pressable
          role="button"
          disabled={disabled}
          onPress={onDiscard}
          style={({ pressed }) => [styles.discard, (pressed || disabled) && styles.faded]}
        >
          <Text variant="caption" tone="muted">
            Descartar
          </Text>
        </Pressable>
      </View>
    </View>
  );
}

const plural = (count: number, word: string) => `${count} ${word}${count === 1 ? '' : 's'}`;

const countText = (count: number, failedCount: number) =>
  `${plural(count, 'pendiente')}${failedCount > 0 ? ` · ${failedCount} con error` : ''}`;

const contentText = ({ itemCount, parts: { payments } }: OfflineSale) =>
  `${plural(itemCount, 'ítem')}${payments > 0 ? ` · ${plural(payments, 'pago')}` : ''}`;

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  grows: { flex: 1 },
  card: {
    gap: space.md,
    padding: space.md,
    borderRadius: radius.md,
    backgroundColor: colors.surface,
  },
  // At the far end, where no thumb gets to on its way to a retry.
  buttons: { flexDirection: 'row', justifyContent: 'space-between', gap: space.sm },
  discard: { minHeight: 44, justifyContent: 'center', paddingHorizontal: space.md },
  faded: { opacity: 0.5 },
});
