import { useState } from 'react';
import { useBranchSettings } from '@/domain/branches/branchQueries';
import { useWaitsInVain } from '@/domain/sales/offline-queue/sending/useWaitsInVain';
import { useUnservedCategories } from '../stations/unserved/useUnservedCategories';
import { useLowStockStrip } from './low-stock/LowStockStrip';

/**
 * Whether tickets that have been read wait for the notices above them, which would push them down under a
 * finger. Only until they have stood there once: whatever comes later doesn't take them away.
 */
export function useWaitsForNotices(branchId: string, screenId: string, isRead: boolean) {
  const lowStock = useLowStockStrip();
  const settings = useBranchSettings(branchId);
  const unserved = useUnservedCategories(screenId);
  const [shownIn, setShownIn] = useState<string | null>(null);
  const isNew = isRead && shownIn !== branchId;
  const isWaiting = isNew && (lowStock.isLoading || settings.isLoading || unserved.isLoading);
  const isInVain = useWaitsInVain(isWaiting);
  const waits = isWaiting && !isInVain;
  if (isNew && !waits) setShownIn(branchId);
  return waits;
}
