type DteIssueConditions = {
  featureEnabled: boolean;
  hasPermission: boolean;
  orderStatus: string;
};

export const canShowDteIssue = ({
  featureEnabled,
  hasPermission,
  orderStatus,
}: DteIssueConditions) => featureEnabled && hasPermission && orderStatus === 'COMPLETED';
