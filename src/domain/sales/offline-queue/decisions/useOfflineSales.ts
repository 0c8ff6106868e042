import { useState, useSyncExternalStore } from 'react';
import { useCurrentUser } from '@/core/session/currentUserStore';
import { belongsTo } from '../storage/queuedSale';
import type { SaleChange } from '../storage/syncStore';
import type { OfflineSale } from './offlineSales';
import {
  approveOfflineSales,
  changeOfflineSales,
  discardOfflineSale,
  getOfflineSales,
  refreshOfflineSales,
  retryAllOfflineSales,
  retryOfflineSales,
  subscribeToOfflineSales,
} from './offlineSalesList';

/**
 * The sales that this device still owes the server, and what can be done about them. Those of another
 * business wait for its own people, and are only listed for who asks what would be lost with the app.
 */
export function useOfflineSales({ ofEveryBusiness = false } = {}) {
  const stored = useSyncExternalStore(subscribeToOfflineSales, getOfflineSales, getOfflineSales);
  const tenantId = useCurrentUser()?.tenantId;
  const [isBusy, setBusy] = useState(false);
  const [isSendingAll, setSendingAll] = useState(false);
  const sales = ofEveryBusiness
    ? stored
    : stored.filter((sale) => tenantId !== undefined && belongsTo(tenantId, sale));

  async function run<Result>(
    action: () => Promise<Result>,
    setRunning = setBusy,
  ): Promise<Result | null> {
    setRunning(true);
    // The list shows what became of each sale.
    const result = await action().catch(() => null);
    setRunning(false);
    return result;
  }

  const failedCount = sales.filter(({ status }) => status === 'failed').length;
  return {
    sales,
    pendingCount: sales.length - failedCount,
    failedCount,
    isBusy,
    /** For as long as the queue is. What people decide meanwhile goes next, so that nobody has to wait for it. */
    isSendingAll,
    refresh: refreshOfflineSales,
    retryAll: () => run(retryAllOfflineSales, setSendingAll),
    retry: (chosen: readonly OfflineSale[]) => run(() => retryOfflineSales(chosen)),
    /** Sends them as people have decided. */
    change: (changed: readonly OfflineSale[], change: SaleChange) =>
      run(() => changeOfflineSales(changed, change)),
    approve: (approved: readonly OfflineSale[], approvalTokens: ReadonlyMap<string, string>) =>
      run(() => approveOfflineSales(approved, approvalTokens)),
    /** Answers what was discarded, for who wants to offer an undo. */
    discard: (sale: OfflineSale) => run(() => discardOfflineSale(sale)),
  };
}

export type UnsentSales = ReturnType<typeof useOfflineSales>;
