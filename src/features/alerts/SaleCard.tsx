import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import type { OfflineSale } from '@/domain/sales/offline-queue/offlineSales';
import { Button, cardShadow, Text } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, radius, space } from '@/ui/tokens';
import { SaleStatus } from './SaleStatus';
import { adviceFor, lineText, paymentsText, peopleText, plural } from './saleTexts';
import type { WayOn } from './useWaysOn';

type SaleCardProps = {
  sale: OfflineSale;
  /** What the catalogue calls a product. */
  nameNow: (productId: string) => string | undefined;
  disabled: boolean;
  wayOn: WayOn | null;
  onRetry: () => void;
  /** Null for whoever may not decide about its money. */
  onDiscard: (() => void) | null;
};

export function SaleCard({ sale, nameNow, disabled, wayOn, onRetry, onDiscard }: SaleCardProps) {
  const advice = adviceFor(sale.obstacle);
  return (
    <View style={[styles.card, cardShadow]}>
      <View style={styles.row}>
        <View style={styles.grows}>
          <Text variant="subtitle">{formatCLP(sale.total)}</Text>
          <Text variant="caption" tone="faint">
            {contentText(sale)}
          </Text>
        </View>
        <SaleStatus status={sale.status} />
      </View>
      <View>
        {sale.lines.map((line, place) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the lines of a sale stay where they are
          <Text key={place} variant="caption">
            {lineText(line, nameNow(line.productId))}
          </Text>
        ))}
        <Text variant="caption" tone="muted">
          {peopleText(sale)}
        </Text>
        {sale.payments.length > 0 ? (
          <Text variant="caption" tone="muted">
            {paymentsText(sale)}
          </Text>
        ) : null}
      </View>
      {sale.error ? (
        <Text variant="caption" tone="danger">
          {sale.error}
        </Text>
      ) : null}
      {advice ? (
        <Text variant="caption" tone="muted">
          {advice}
        </Text>
      ) : null}
      {wayOn ? (
        <Button title={wayOn.title} size="md" disabled={disabled} onPress={wayOn.press} />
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
        {onDiscard ? (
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
        ) : (
          <Text variant="caption" tone="faint" style={styles.others}>
            {`La descarta ${sale.owner?.name ?? 'quien maneja la caja'} o un encargado`}
          </Text>
        )}
      </View>
    </View>
  );
}

const contentText = ({ lines, payments }: OfflineSale) =>
  [
    lines.length > 0 && plural(lines.length, 'ítem'),
    payments.length > 0 && plural(payments.length, 'pago'),
  ]
    .filter(Boolean)
    .join(' · ');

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
  buttons: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    alignItems: 'center',
    gap: space.md,
  },
  discard: { minHeight: 44, justifyContent: 'center', paddingHorizontal: space.md },
  others: { flex: 1, textAlign: 'right' },
  faded: { opacity: 0.5 },
});
