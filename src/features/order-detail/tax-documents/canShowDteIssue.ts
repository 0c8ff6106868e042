import type { BranchSettings } from '@/domain/branches/types';

/** Missing where the branch never decided, which its settings show as "Nunca". */
type BoletaPolicy = BranchSettings['boletaPolicy'];

type DteIssueConditions = {
  featureEnabled: boolean;
  hasPermission: boolean;
  /** Missing for an order that may not get one, whatever its own status. */
  orderStatus: string | undefined;
  /** Settings that could not be read are read again by the press. */
  boletaPolicy: BoletaPolicy | 'UNREAD';
};

export const isWanted = (boletaPolicy: BoletaPolicy | 'UNREAD') =>
  (boletaPolicy ?? 'NEVER') !== 'NEVER';

export const canShowDteIssue = ({
  featureEnabled,
  hasPermission,
  orderStatus,
  boletaPolicy,
}: DteIssueConditions) =>
  featureEnabled && hasPermission && orderStatus === 'COMPLETED' && isWanted(boletaPolicy);
