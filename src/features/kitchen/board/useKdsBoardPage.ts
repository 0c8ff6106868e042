/*
 * Gathers what the page of the kitchen board needs into one object. The branch leads to its
 * stations, these to the one that is shown, and that one to its tickets; sound, realtime and
 * notices hang on the result. Errors and loading states of the list and of the tickets are merged
 * here, so the page has a single answer to whether it waits, has failed or lacks permission.
 */
import { useEffect, useState } from 'react';
import { availabilityKeys, branchKeys, categoryKeys, kdsKeys } from '@/core/cache/queryKeys';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useBranchSettings } from '@/domain/branches/branchQueries';
import { isSwitchedOn } from '@/domain/branches/isSwitchedOn';
import type { KdsOrder } from '@/domain/kitchen/screens/types';
import { namesOfUnits } from '@/domain/orders/namesOfUnits';
import { alertAfterMinutes } from '../tickets/alertAfterMinutes';
import { useReadUnattended } from '../useReadUnattended';
import { useKdsRealtime } from './alerts/useKdsRealtime';
import { useKdsSound } from './alerts/useKdsSound';
import { useTicketChime } from './alerts/useTicketChime';
import { useTicketsLeaving } from './cancelled/useTicketsLeaving';
import { useOfferedScreens } from './station/useOfferedScreens';
import { useStationChoice } from './station/useStationChoice';
import { useTickets } from './useTickets';
import { useWaitsForNotices } from './useWaitsForNotices';

export function useKdsBoardPage() {
  const branchId = useCurrentBranchId() ?? '';
  const list = useOfferedScreens(branchId);
  const { screens, totalScreens } = list;
  const { selectedScreen, selectScreen, screenFallbackNotice } = useStationChoice(screens);
  const screenId = selectedScreen?.id ?? '';
  const tickets = useTickets(screenId);
  useKdsRealtime(screenId);
  // Tickets that are still loading aren't passed on as outdated, even if they have an
  // outdatedSince.
  useTicketsLeaving(screenId, {
    orders: tickets.orders,
    isOutdated: tickets.outdatedSince !== null && !tickets.isLoading,
    otherIds: screens.map(({ id }) => id).filter((id) => id !== screenId),
  });
  useReadUnattended([
    branchKeys.settings(branchId),
    kdsKeys.screens(branchId),
    categoryKeys.list(),
    availabilityKeys.all,
  ]);
  const { data: settings } = useBranchSettings(branchId);
  useNewOrderSound(tickets.orders, isSwitchedOn(settings, 'kdsSoundEnabled'));

  // A 404 keeps the page loading while the list is read again. If the station is no longer in it,
  // useStationChoice moves on to another and screenId changes; if it is, isOffered turns true and
  // the page shows an error.
  const isGone = httpStatusOf(tickets.error) === 404;
  const isOffered = useIsStillOffered(isGone ? screenId : '', list.refetch);
  const isLoading = list.isLoading || tickets.isLoading || (isGone && !isOffered);
  // Takes isLoading without the wait itself, so the wait starts only once the tickets are there.
  const waitsForNotices = useWaitsForNotices(branchId, screenId, !isLoading);
  const hasFailed = isOffered || list.hasFailed || tickets.hasFailed;
  // A 403 of either request counts. It is kept out of isError, so the two are never true together.
  const permissionDenied = [list.error, tickets.error].some((error) => httpStatusOf(error) === 403);
  return {
    screens,
    selectedScreen,
    screenId,
    selectScreen,
    screenFallbackNotice,
    hasScreen: Boolean(selectedScreen),
    isSwitchedOff: settings !== undefined && !isSwitchedOn(settings, 'kdsEnabled'),
    orders: tickets.orders,
    outdatedSince: tickets.outdatedSince,
    alertAfter: alertAfterMinutes(selectedScreen),
    isLoading: isLoading || waitsForNotices,
    isError: hasFailed && !permissionDenied,
    permissionDenied,
    hasScreensElsewhere: totalScreens > 0 && screens.length === 0,
    totalScreens,
    refetch() {
      void list.refetch();
      // Without a station there is no board to ask for.
      if (screenId) void tickets.refetch();
    },
  };
}

/**
 * The chime gets one flat list over all dishes of all tickets, not the tickets themselves.
 */
function useNewOrderSound(orders: readonly KdsOrder[], enabled: boolean) {
  const { play } = useKdsSound();
  useTicketChime({
    dishIds: orders.flatMap(({ items }) => items.flatMap(namesOfUnits)),
    enabled,
    play,
  });
}

/**
 * A station without a board was probably deleted: the list is read again and offers another one. True
 * when it still offers this one.
 */
function useIsStillOffered(goneId: string, readList: () => Promise<unknown>) {
  // Keeps the id and not a mere flag, so the answer for one station can't pass for that of the
  // next.
  const [checkedId, setCheckedId] = useState('');
  useEffect(() => {
    // An empty id means that no station is missing, so the list isn't read again.
    if (!goneId) return;
    void readList().then(() => setCheckedId(goneId));
    // Forgets the answer once the board is back or another station is shown, so a later 404 of the
    // same station is checked anew.
    return () => setCheckedId('');
  }, [goneId, readList]);
  return goneId !== '' && checkedId === goneId;
}
