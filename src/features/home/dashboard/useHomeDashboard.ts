import { useCurrentUser, useCurrentUserStore } from '@/core/session/currentUserStore';
import { useFirstWait } from '@/core/timing/useFirstWait';
import { useBranch, useMyWorkspaces } from '@/domain/branches/branchQueries';
import { isOpenNow } from '@/domain/branches/opening-hours/isOpenNow';
import { useBranchSetupStatus } from '@/domain/branches/setup/branchSetupQueries';
import { useProducts } from '@/domain/catalog/products/productQueries';
import { useMinute } from '@/domain/live/clock/useMinute';
import { useOnlineOrders } from '@/domain/orders/online/onlineOrderQueries';
import { useHomeSummary } from '@/domain/reports/homeSummaryQuery';
import { buildAttentionOrder } from './attentionOrder';
import { greet } from './greet';
import { buildOnboardingSteps, isSetUp } from './onboardingSteps';
import { buildQuickActions } from './quickActions';
import { useHomeCaps } from './useHomeCaps';
import { useSalesGoal } from './useSalesGoal';

const PENDING_SHOWN = 3;

/** All that the home shows of the active branch's day. */
export function useHomeDashboard() {
  const summary = useHomeSummary();
  const user = useCurrentUser();
  const branchId = useCurrentUserStore((state) => state.activeBranchId);
  const caps = useHomeCaps();
  const now = useMinute();
  const { data } = summary;
  const { goal, setGoal } = useSalesGoal(branchId);
  const { mayLackRow, ...branch } = useBranchNow(branchId, now);
  const { pendingOnline, comingOnline } = usePendingOnline(
    branchId,
    caps.canOnline ? data?.onlinePending?.count : 0,
  );

  const setup = useBranchSetupStatus(branchId, caps.canEditBranchSettings).data;
  const products = useProducts({ limit: 1 }, { enabled: caps.canManageCatalog });
  const productCount = products.data?.meta.total ?? null;
  const hasNoProducts = caps.canManageCatalog && productCount === 0;
  const hasOpenSetup = Boolean(caps.canEditBranchSettings && setup && !isSetUp(setup));

  // While a first answer that failed is asked for again, the query counts as new. An outage is tried every
  // minute, and what leads to selling stays where it is.
  const isRetried = summary.isPending && summary.isFetched;
  // Without its row, the day stands higher: it would move away under a finger.
  const isPlaceUnknown = useFirstWait(mayLackRow);

  return {
    ...summary,
    isPending: isPlaceUnknown || (summary.isPending && !isRetried),
    isError: summary.isError || isRetried,
    greeting: greet(user?.name?.split(' ')[0] ?? '', now),
    caps,
    branch,
    goal,
    setGoal,
    isNewTenant: hasNoProducts || hasOpenSetup,
    onboardingSteps: buildOnboardingSteps(data, productCount, setup),
    quickActions: buildQuickActions(caps, data),
    pendingOnline,
    comingOnline,
    attentionOrder: buildAttentionOrder({
      caps,
      data,
      isOpenNow: branch.openStatus?.open ?? false,
      pendingOnlineCount: pendingOnline.length || comingOnline,
      now,
    }),
  };
}

function useBranchNow(branchId: string | null, now: number) {
  const reading = useBranch(branchId);
  const counting = useMyWorkspaces();
  const branch = reading.data;
  // An outage is tried again at each visit, and nobody waits for that.
  const isLoading = reading.isLoading && !reading.isFetched;
  const isCounting = counting.isLoading && !counting.isFetched;
  const businessZone = useCurrentUserStore((state) => state.timeZone);
  const timeZone = branch?.timeZone || businessZone;
  const count = counting.data?.items.length ?? 0;
  const openStatus = branch ? isOpenNow({ ...branch, timeZone }, new Date(now)) : null;
  const hasHours = openStatus !== null && openStatus.reason !== 'no_schedule';
  return {
    isLoading,
    name: branch?.name ?? null,
    count,
    openStatus,
    timeZone,
    /** Nobody knows yet whether there is anything to show of it. */
    mayLackRow: (isLoading || isCounting) && count < 2 && !hasHours,
  };
}

/** The list is no longer read once nobody waits, and would go on showing those accepted since. */
function usePendingOnline(branchId: string | null, count = 0) {
  const isWaitedFor = count > 0;
  const { data, isLoading } = useOnlineOrders(
    { limit: PENDING_SHOWN, status: 'PENDING', branchId },
    { enabled: isWaitedFor },
  );
  return {
    pendingOnline: isWaitedFor ? (data?.items ?? []) : [],
    /** How many the list will show once it is there. */
    comingOnline: isLoading ? Math.min(count, PENDING_SHOWN) : 0,
  };
}
