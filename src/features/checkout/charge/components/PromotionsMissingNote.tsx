import { useIsOnline } from '@/domain/sales/offline-queue/sending/offlineQueue';
import { OFFLINE_PROMOTIONS_MISSING } from '@/domain/sales/payments/offlineBlockTexts';
import { Text } from '@/ui';
import { colors } from '@/ui/tokens';
import type { ChargeTotals } from '../useChargeTotals';

/** Why the sum is higher than what guests have heard while there was a network. */
export function PromotionsMissingNote({ promotion }: Pick<ChargeTotals, 'promotion'>) {
  const isOnline = useIsOnline();
  if (isOnline || promotion.isRead) return null;
  return (
    <Text
      variant="caption"
      aria-live="polite"
      style={{ color: colors.warning, textAlign: 'center' }}
    >
      {OFFLINE_PROMOTIONS_MISSING}
    </Text>
  );
}
