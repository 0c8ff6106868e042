import type { BranchSettings } from '@/domain/branches/types';

/** Lets the kitchen finish what was charged before it leaves the boards. */
export const KITCHEN_COMPLETION_PATCH = {
  posOrderCompletionMode: 'AUTO_UNLESS_IN_KITCHEN',
  kdsEnabled: true,
} as const satisfies BranchSettings;

/** Whether sales leave the kitchen's boards as soon as they are charged. */
export function hasKitchenCompletionGap(settings: BranchSettings | undefined) {
  if (!settings || settings.posOrderCompletionMode === 'MANUAL') return false;
  const { posOrderCompletionMode, kdsEnabled } = KITCHEN_COMPLETION_PATCH;
  return (
    settings.posOrderCompletionMode !== posOrderCompletionMode || settings.kdsEnabled !== kdsEnabled
  );
}
