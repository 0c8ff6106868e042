import { useQuery } from '@tanstack/react-query';
import { usePathname } from 'expo-router';
import { useEffect, useEffectEvent } from 'react';
import { serviceNow } from '@/core/dates/serviceClock';
import { isAtOrUnder, mobileRouteForItem } from '@/core/navigation/phoneRoutes';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { type HomeSummary, homeSummaryQuery } from '@/domain/reports/homeSummaryQuery';
import { useShellStore } from '../shellStore';
import {
  acknowledgeScope,
  hasDot,
  observeSignal,
  useSeenByScope,
  useSignalsHydrated,
} from './seenSignals';

type DotSignal = {
  readonly id: string;
  readonly countOf: (summary: HomeSummary) => number | null | undefined;
  /** The app whose tile shows the dot. */
  readonly appId: string;
  /** Anywhere below it, the app's dot counts as seen. */
  readonly base: string;
  /** The navigation item that shows the dot; its screen deals with the signal. */
  readonly subappTo: string;
  readonly alsoSeenAt?: string;
};

const DOT_SIGNALS: readonly DotSignal[] = [
  {
    id: 'online-pending',
    countOf: ({ onlinePending }) => onlinePending?.count,
    appId: 'rurezo',
    base: '/pos-online-orders',
    subappTo: '/online/orders',
    alsoSeenAt: '/orders',
  },
  {
    id: 'low-stock',
    countOf: ({ alerts }) => alerts?.lowStockCount,
    appId: 'inventario',
    base: '/inventory',
    subappTo: '/inventory/stock',
  },
];

/** The phone's menu button. */
const MENU = 'menu';

type SignalCounts = Readonly<Record<string, number>>;
type Dots = Readonly<Record<string, true>>;

const countSignals = (summary: HomeSummary): SignalCounts =>
  Object.fromEntries(DOT_SIGNALS.map(({ id, countOf }) => [id, countOf(summary) ?? 0]));

const NO_COUNTS = countSignals({});

/** The same record until a count changes, however often the summary is read again. */
function useSignalCounts(): SignalCounts {
  const branchId = useCurrentBranchId();
  const { data = NO_COUNTS } = useQuery({ ...homeSummaryQuery(branchId), select: countSignals });
  return data;
}

/** The apps whose tile shows a dot. */
export const useAppDots = () => useDots(({ appId }) => appId);

/** The navigation items that show a dot, by their path. */
export const useSubappDots = () => useDots(({ subappTo }) => subappTo);

export const useMenuDot = () => MENU in useDots(() => MENU);

function useDots(scopeOf: (signal: DotSignal) => string): Dots {
  // The clock decides too, so no result may be kept from an earlier drawing.
  'use no memo';
  const isHydrated = useSignalsHydrated();
  const byScope = useSeenByScope();
  const counts = useSignalCounts();
  const now = serviceNow();
  const marked = DOT_SIGNALS.filter(
    (signal) =>
      isHydrated && hasDot(byScope, scopeOf(signal), signal.id, counts[signal.id] ?? 0, now),
  );
  return Object.fromEntries(marked.map((signal) => [scopeOf(signal), true]));
}

/**
 * Keeps what was seen in step with the counts and with where the user is. The order matters: a count
 * that grows on the very screen that deals with it is seen at once.
 */
export function useSignalDotsSync() {
  const isHydrated = useSignalsHydrated();
  const counts = useSignalCounts();
  const path = usePathname();
  const isDrawerOpen = useShellStore((state) => state.isDrawerOpen);
  const acknowledgeMenu = useEffectEvent(() => acknowledgeScope(MENU, counts));

  useEffect(() => {
    if (isHydrated) observeCounts(counts, serviceNow());
  }, [isHydrated, counts]);

  useEffect(() => {
    if (isHydrated && isDrawerOpen) acknowledgeMenu();
  }, [isHydrated, isDrawerOpen]);

  useEffect(() => {
    if (isHydrated) acknowledgeVisit(path, counts);
  }, [isHydrated, path, counts]);
}

function observeCounts(counts: SignalCounts, now: number) {
  for (const { id, appId, subappTo } of DOT_SIGNALS) {
    for (const scope of [MENU, appId, subappTo]) observeSignal(scope, id, counts[id] ?? 0, now);
  }
}

function acknowledgeVisit(path: string, counts: SignalCounts) {
  for (const signal of DOT_SIGNALS) {
    const seen = { [signal.id]: counts[signal.id] ?? 0 };
    for (const scope of scopesSeenAt(path, signal)) acknowledgeScope(scope, seen);
  }
}

function scopesSeenAt(path: string, { appId, base, subappTo, alsoSeenAt }: DotSignal) {
  const route = mobileRouteForItem(subappTo);
  if (path === alsoSeenAt || (route && isAtOrUnder(path, route))) return [MENU, appId, subappTo];
  return path.startsWith(base) ? [appId] : [];
}
