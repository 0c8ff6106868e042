import { useState } from 'react';
import type { PermissionKey } from '@/core/permissions/permissionKeys';
import { type Approver, useApprovers } from './approvalQueries';
import { planApprovers } from './planApprovers';

export type ApproverSelection = {
  isLoading: boolean;
  isError: boolean;
  retry: () => void;
  /** Nobody can approve. */
  none: boolean;
  /** Empty unless there is somebody to choose between. */
  choices: readonly Approver[];
  /** The only one, or the one picked. */
  approver: Approver | null;
  pick: (id: string) => void;
  unpick: () => void;
};

export function useApproverSelection(action: PermissionKey, enabled = true): ApproverSelection {
  const approvers = useApprovers(action, enabled);
  const [pickedId, setPickedId] = useState<string | null>(null);
  const plan = approvers.data && planApprovers(approvers.data);
  const choices = plan?.kind === 'choose' ? plan.approvers : [];
  const picked = choices.find(({ id }) => id === pickedId) ?? null;
  return {
    isLoading: approvers.isLoading,
    // The keypad stays when a later reading fails.
    isError: approvers.isLoadingError,
    retry: () => void approvers.refetch(),
    none: plan?.kind === 'none',
    choices,
    approver: plan?.kind === 'single' ? plan.approver : picked,
    pick: setPickedId,
    unpick: () => setPickedId(null),
  };
}
