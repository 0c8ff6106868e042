/*
 * Combines the branch's tip settings with a tip amount held in local state. Until the settings
 * arrive, tips count as disabled, optional and without custom amounts.
 */
import { useState } from 'react';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useBranchSettings } from '@/domain/branches/branchQueries';

const DEFAULT_TIP_PERCENTS = [10];

/** The branch's rules for tips, and the tip of one sale. */
export function useTipState() {
  const settings = useBranchSettings(useCurrentBranchId()).data;
  const [tip, setTip] = useState(0);
  const enabled = settings?.tipsEnabled ?? false;
  // A missing list and an empty one end alike: 10 percent is suggested.
  const percents = settings?.tipsSuggestedPercents ?? [];
  return {
    enabled,
    suggestedPercents: percents.length > 0 ? percents : DEFAULT_TIP_PERCENTS,
    allowCustom: settings?.tipsAllowCustom ?? false,
    mandatory: enabled && (settings?.tipsAreMandatory ?? false),
    tip,
    setTip,
  };
}
