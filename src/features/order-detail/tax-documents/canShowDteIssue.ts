import type { BranchSettings } from '@/domain/branches/types';

type DteIssueConditions = {
  featureEnabled: boolean;
  hasPermission: boolean;
  orderStatus: string;
  /** Missing where the branch never decided, which its settings show as "Nunca". */
  boletaPolicy: BranchSettings['boletaPolicy'];
};

export const canShowDteIssue = ({
  featureEnabled,
  hasPermission,
  orderStatus,
  boletaPolicy,
}: DteIssueConditions) =>
  featureEnabled &&
  hasPermission &&
  orderStatus === 'COMPLETED' &&
  (boletaPolicy ?? 'NEVER') !== 'NEVER';
