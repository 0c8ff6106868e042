/*
 * Decides whether a screen offers to issue an order's document, and starts the issue. Permission,
 * order status and branch policy settle the offer; the running flag and the notes come from shared
 * stores, so screens for the same order agree.
 */
import { queryClient } from '@/core/cache/queryClient';
import { env } from '@/core/config/env';
import { useCan } from '@/core/permissions/grants';
import { keepBranchFor } from '@/core/session/changeBranch';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useIsMounted } from '@/core/timing/useIsMounted';
import { readBranchSettings, useBranchSettings } from '@/domain/branches/branchQueries';
import { watchScreen } from '@/ui/overlay/layers';
import { canShowDteIssue, isWanted } from './canShowDteIssue';
import { useIssueDte } from './dteQueries';
import { issueDocument } from './issueDocument';
import { useIssuedDocuments, useRunningIssues } from './issuedDocuments';

export function useIssueDteAction(orderId: string, orderStatus: string | undefined) {
  const hasPermission = useCan('DTE_ISSUE');
  const branchId = useCurrentBranchId();
  const { data: settings, isFetched } = useBranchSettings(branchId);
  // The read has ended without settings. The policy then counts as 'UNREAD', and the press has to
  // settle it.
  const isUnread = isFetched && !settings;
  const enabled = canShowDteIssue({
    featureEnabled: env.featureDte,
    hasPermission,
    orderStatus,
    boletaPolicy: isUnread ? 'UNREAD' : settings?.boletaPolicy,
  });
  const { mutateAsync: send } = useIssueDte();
  const isMounted = useIsMounted();
  const isIssuing = useRunningIssues((running) => running[orderId] === true);
  const known = useIssuedDocuments(({ byOrder }) => byOrder[orderId]);
  // The service shows documents only to those who may issue them.
  const issued =
    env.featureDte && hasPermission && known && !known.isUnanswered ? known : undefined;

  async function issue() {
    if (!enabled || !branchId) return;
    // Runs only once issueDocument needs it. With known settings it answers true at once, as
    // `enabled` has already judged them.
    const isAllowed = async () =>
      !isUnread || isWanted((await readBranchSettings(queryClient, branchId)).boletaPolicy);
    // Watching has to begin before the issue does, or leaving during its first requests would go
    // unnoticed.
    const isScreenLeft = watchScreen();
    const hasGoneOn = () => !isMounted() || isScreenLeft();
    await keepBranchFor(issueDocument({ orderId, isAllowed, hasGoneOn, send }));
  }

  return {
    enabled,
    issue,
    isIssuing,
    issued,
  };
}
