/*
 * Shows the queued offline sales in a bottom sheet and lets the cashier retry or discard them. The
 * list, the busy flag and the actions come from one hook, and the sheet keeps no state of its own.
 * Each card only reports its presses, which the sheet ties to the card's sale. The small text
 * helpers at the end build the Spanish counts.
 */
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { Badge, Button, cardShadow, PosBottomSheet, Text } from '@/ui';
import { colors, radius, space } from '@/ui/tokens';
import type { OfflineSale } from './offlineSales';
import { useOfflineSales } from './useOfflineSales';

/** The sales that wait for the server, with a retry or an end for each. */
export function OfflineSalesSheet({ onClose }: { onClose: () => void }) {
  // The busy flag is one for the whole sheet: while it is set, the upper button shows as loading
  // and the buttons of all cards are disabled, not just those of the sale being sent.
  const { sales, failedCount, isBusy, retryAll, retryOne, discard } = useOfflineSales();
  return (
    <PosBottomSheet visible onClose={onClose} title="Rurezo sin conexión">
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
              onDiscard={() => discard(sale)}
            />
          ))}
        </>
      )}
    </PosBottomSheet>
  );
}

/**
 * The card decides nothing itself: the callbacks already know their sale, and the disabled flag
 * comes from the whole list.
 */
type SaleCardProps = {
  sale: OfflineSale;
  disabled: boolean;
  onRetry: () => void;
  onDiscard: () => void;
};

function SaleCard({ sale, disabled, onRetry, onDiscard }: SaleCardProps) {
  // Shared by both buttons of the card. The const assertion keeps the size as the literal 'md'
  // instead of widening it to string.
  const buttonProps = { size: 'md', fullWidth: false, disabled } as const;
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
        <Button {...buttonProps} title="Reintentar" variant="secondary" onPress={onRetry} />
        <Button {...buttonProps} title="Descartar" variant="ghost" onPress={onDiscard} />
      </View>
    </View>
  );
}

/**
 * Adds an s for any count but 1, zero included: "1 pago", "2 pagos", "0 ítems". It suits only
 * words with that plain plural.
 */
const plural = (count: number, word: string) => `${count} ${word}${count === 1 ? '' : 's'}`;

/**
 * Three sales of which one failed read "3 pendientes · 1 con error". Without failures the second
 * half is left out.
 */
const countText = (count: number, failedCount: number) =>
  `${plural(count, 'pendiente')}${failedCount > 0 ? ` · ${failedCount} con error` : ''}`;

/**
 * Two items and one payment read "2 ítems · 1 pago". A sale without payments shows its items
 * alone.
 */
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
  buttons: { flexDirection: 'row', gap: space.sm },
});
