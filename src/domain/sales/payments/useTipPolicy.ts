/*
 * Turns the settings of the current branch into tip rules with a value for each field, even before
 * those settings are there.
 */
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useBranchSettings } from '@/domain/branches/branchQueries';
import { DEFAULT_TIP_PERCENTS } from '@/domain/branches/defaultTipPercents';

/** The active branch's rules for tips. There are none until its settings are known. */
export function useTipPolicy() {
  const settings = useBranchSettings(useCurrentBranchId()).data;
  const enabled = settings?.tipsEnabled ?? false;
  const percents = settings?.tipsSuggestedPercents ?? [];
  // Unread settings and tips turned off both give enabled false, but only settings that were read
  // set isSwitchedOff, on which useTender counts an entered tip as 0.
  return {
    enabled,
    isSwitchedOff: settings !== undefined && !enabled,
    suggestedPercents: percents.length > 0 ? percents : DEFAULT_TIP_PERCENTS,
    allowCustom: settings?.tipsAllowCustom ?? false,
    mandatory: enabled && (settings?.tipsAreMandatory ?? false),
  };
}
