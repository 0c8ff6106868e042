import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import type { OfflineSale } from '@/domain/sales/offline-queue/decisions/offlineSales';
import { Button, cardShadow, Text } from '@/ui';
import { space } from '@/ui/tokens';
import { SaleStatus } from './SaleStatus';
import { saleCard } from './saleCard';
import type { WayOn } from './useWaysOn';

type WaitingCardProps = Pick<OfflineSale, 'status'> & {
  total: Parameters<typeof formatCLP>[0];
  /** What the sum stands for: "2 ítems · 1 pago", "14 ventas". */
  content: string;
  reason: string | null | undefined;
  advice: string | undefined;
  disabled: boolean;
  wayOn: WayOn | null;
  onRetry: () => void;
  /** At the far end, where no thumb gets to on its way to a retry. */
  lastChoice: ReactNode;
  children?: ReactNode;
};

/** A sale that waits, or many with the same obstacle: its sum, what holds it up, and the ways on. */
export function WaitingCard(props: WaitingCardProps) {
  const { status, total, content, reason, advice, disabled, wayOn, onRetry } = props;
  return (
    <View style={[saleCard.card, cardShadow]}>
      <View style={saleCard.row}>
        <View style={saleCard.grows}>
          <Text variant="subtitle">{formatCLP(total)}</Text>
          <Text variant="caption" tone="faint">
            {content}
          </Text>
        </View>
        <SaleStatus status={status} />
      </View>
      {props.children}
      {reason ? (
        <Text variant="caption" tone="danger">
          {reason}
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
        {props.lastChoice}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  buttons: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    alignItems: 'center',
    gap: space.md,
  },
});
