import { TIMEZONE } from '@/core/config/constants';
import { useZoneHere } from '@/domain/branches/branchZone';
import { scheduledOrderLabel } from '@/domain/orders/online/scheduledOrder';
import { Text } from '@/ui';
import { colors } from '@/ui/tokens';

/** When an order is wanted; nothing for one that is wanted now. */
export function ScheduledOrderNote({ scheduledAt }: { scheduledAt?: string | null }) {
  const timeZone = useZoneHere();
  const label = scheduledOrderLabel(scheduledAt, timeZone || TIMEZONE);
  return label ? (
    <Text variant="caption" style={{ color: colors.warning }}>
      {label}
    </Text>
  ) : null;
}
