import { useState } from 'react';
import { useCan } from '@/core/permissions/grants';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useBranchSettings } from '@/domain/branches/branchQueries';
import { isSwitchedOn } from '@/domain/branches/isSwitchedOn';
import { activeBranchScreens } from '@/domain/kitchen/screens/activeBranchScreens';
import { useKdsScreens } from '@/domain/kitchen/screens/kdsScreenQueries';
import { useOrders } from '@/domain/orders/orderQueries';
import type { OrderStatus, PosOrder } from '@/domain/orders/types';
import { useHasPrinters } from './printHealth';

/** Enough to find one at a table, where there are tables. */
const LATEST = 20;
const IN_KITCHEN: readonly OrderStatus[] = ['PREPARING', 'READY', 'DELIVERED'];

/** A party that has just sat down has ordered nothing. */
const isForKitchen = ({ tableId, status, items }: PosOrder, cooksForCounter: boolean) =>
  ((tableId != null || cooksForCounter) && items?.length !== 0) || IN_KITCHEN.includes(status);

/** Whether dishes are ordered in the branch, and no cook gets to read them: neither on a screen nor on paper. */
export function useIsKitchenUnreached(): boolean {
  const branchId = useCurrentBranchId() ?? '';
  const mayReadScreens = useCan('KDS_VIEW');
  const { data: settings } = useBranchSettings(branchId);
  const wantsScreens = mayReadScreens && isSwitchedOn(settings, 'kdsEnabled');
  const { data: screens } = useKdsScreens(wantsScreens ? branchId : '', {
    pollWhile: ({ length }) => length === 0,
  });
  const lacksScreen =
    wantsScreens && screens !== undefined && activeBranchScreens(screens, branchId).length === 0;
  const lacksPrinter = useHasPrinters(lacksScreen) === false;
  const lacksBoth = lacksScreen && lacksPrinter;

  const { data: latest } = useOrders(
    { locationId: branchId, limit: LATEST },
    { enabled: lacksBoth },
  );
  // Elsewhere, what is charged at the counter was handed over there.
  const cooksForCounter = settings?.posOrderCompletionMode === 'AUTO_UNLESS_IN_KITCHEN';
  const hasOrders = latest?.items.some((order) => isForKitchen(order, cooksForCounter)) ?? false;
  // The next orders push it off the list, and nobody has set up anything by then.
  const kitchen = `${branchId} ${cooksForCounter}`;
  const [cookingIn, setCookingIn] = useState('');
  const isCooking = cookingIn === kitchen || hasOrders;
  if (lacksBoth && isCooking && cookingIn !== kitchen) setCookingIn(kitchen);
  return lacksBoth && isCooking;
}
