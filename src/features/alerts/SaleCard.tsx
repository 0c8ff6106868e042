/*
 * Shows one queued sale as a card: WaitingCard draws the frame with sum, reason, advice and retry,
 * and SaleLines fills it with what was sold and who it concerns. Nothing is decided or stored
 * here; presses go straight to the callbacks in the props. The sale's branch, through
 * useIsElsewhere, also shapes the advice.
 */
import { StyleSheet } from 'react-native';
import { useIsElsewhere } from '@/core/session/useIsElsewhere';
import type { OfflineSale } from '@/domain/sales/offline-queue/decisions/offlineSales';
import { Text } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { space } from '@/ui/tokens';
import { SaleLines } from './SaleLines';
import { adviceFor, paymentsText, peopleText, plural } from './saleTexts';
import type { WayOn } from './useWaysOn';
import { WaitingCard } from './WaitingCard';

type SaleCardProps = {
  /**
   * Its unpaid sum is shown in place of the total whenever there is one, even 0, because ?? falls
   * back only on null or undefined.
   */
  sale: OfflineSale;
  /** What the catalogue calls a product. */
  nameNow: (productId: string) => string | undefined;
  disabled: boolean;
  /**
   * Null leaves out the extra button; the retry stays either way.
   */
  wayOn: WayOn | null;
  onRetry: () => void;
  /** What to do instead, for whom it isn't there to discard. */
  insteadOfDiscarding: string | null;
  /**
   * Reachable only while insteadOfDiscarding is null, as that text otherwise takes the button's
   * place.
   */
  onDiscard: () => void;
};

export function SaleCard({
  sale,
  nameNow,
  disabled,
  wayOn,
  onRetry,
  insteadOfDiscarding,
  onDiscard,
}: SaleCardProps) {
  const isElsewhere = useIsElsewhere(sale.branchId);
  return (
    <WaitingCard
      status={sale.status}
      total={sale.unpaid ?? sale.total}
      content={contentText(sale)}
      reason={sale.error}
      advice={adviceFor(sale, isElsewhere)}
      disabled={disabled}
      wayOn={wayOn}
      onRetry={onRetry}
      lastChoice={
        insteadOfDiscarding === null ? (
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
            {insteadOfDiscarding}
          </Text>
        )
      }
    >
      <SaleLines
        sale={sale}
        nameNow={nameNow}
        about={[peopleText(sale), ...(sale.payments.length > 0 ? [paymentsText(sale)] : [])]}
      />
    </WaitingCard>
  );
}

/**
 * Parts that don't apply are false and drop out before the join, so no stray separator is left:
 * two lines, no payments and an unpaid sum give "2 ítems · sin cobrar".
 */
const contentText = ({ lines, payments, unpaid }: OfflineSale) =>
  [
    lines.length > 0 && plural(lines.length, 'ítem'),
    payments.length > 0 && plural(payments.length, 'pago'),
    unpaid !== undefined && 'sin cobrar',
  ]
    .filter(Boolean)
    .join(' · ');

const styles = StyleSheet.create({
  discard: { minHeight: 44, justifyContent: 'center', paddingHorizontal: space.md },
  others: { flex: 1, textAlign: 'right' },
  faded: { opacity: 0.5 },
});
