/*
 * Sorts a list of approvers into nobody, exactly one, or several to choose from, so that callers
 * need not look at its length.
 */
import type { Approver } from './approvalQueries';

export type ApproverPlan =
  | { kind: 'none' }
  | { kind: 'single'; approver: Approver }
  | { kind: 'choose'; approvers: readonly Approver[] };

export function planApprovers(approvers: readonly Approver[]): ApproverPlan {
  const [approver, ...others] = approvers;
  if (!approver) return { kind: 'none' };
  return others.length > 0 ? { kind: 'choose', approvers } : { kind: 'single', approver };
}
