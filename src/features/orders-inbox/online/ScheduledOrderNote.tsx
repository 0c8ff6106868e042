import { TIMEZONE } from '@/core/config/constants';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { scheduledOrderLabel } from '@/domain/orders/online/scheduledOrder';
import { Text } from '@/ui';
import { colors } from '@/ui/tokens';

/** When an order is wanted; nothing for one that is wanted now. */
export function ScheduledOrderNote({ scheduledAt }: { scheduledAt?: string | null }) {
  const timeZone = useCurrentUserStore((state) => state.timeZone);
  const label = scheduledOrderLabel(scheduledAt, timeZone || TIMEZONE);
  return label ? (
    <Text variant="caption" style={{ color: colors.warning }}>
      {label}
    </Text>
  ) : null;
}
