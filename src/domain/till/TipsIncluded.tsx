import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useBranchSettings } from '@/domain/branches/branchQueries';
import { Text } from '@/ui';

/** Below what a till has collected: reports count tips apart, and name a lower total. */
export function TipsIncluded() {
  const { data: settings } = useBranchSettings(useCurrentBranchId());
  if (!settings?.tipsEnabled) return null;
  return (
    <Text variant="caption" tone="muted">
      Incluye las propinas
    </Text>
  );
}
