import { useState } from 'react';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useBranchSettings } from '@/domain/branches/branchQueries';
import { DEFAULT_TIP_PERCENTS } from './tips';

/** The branch's rules for tips. There are none until its settings are known. */
export function useTipPolicy(branchId: string | null) {
  const settings = useBranchSettings(branchId).data;
  const enabled = settings?.tipsEnabled ?? false;
  const isSwitchedOff = settings !== undefined && !enabled;
  const percents = settings?.tipsSuggestedPercents ?? [];
  return {
    enabled,
    isSwitchedOff,
    suggestedPercents: percents.length > 0 ? percents : DEFAULT_TIP_PERCENTS,
    allowCustom: settings?.tipsAllowCustom ?? false,
    mandatory: enabled && (settings?.tipsAreMandatory ?? false),
  };
}

/** The tip of one sale, in whole pesos, with the rules of the active branch. */
export function useTipState() {
  const { isSwitchedOff, ...policy } = useTipPolicy(useCurrentBranchId());
  const [tip, setTip] = useState(0);
  // Switched off while a sale was open, tips have no field left that takes them back.
  return { ...policy, tip: isSwitchedOff ? 0 : tip, setTip };
}
