import { useQueryClient } from '@tanstack/react-query';
import { useEffect, useRef, useSyncExternalStore } from 'react';
import { toDecimal } from '@/core/money/money';
import {
  getOfflineSales,
  refreshOfflineSales,
  subscribeToOfflineSales,
} from '@/domain/sales/offline-queue/decisions/offlineSalesList';
import { refreshFigures } from './tillQueries';

const cashIn = (tillId: string | undefined): number =>
  getOfflineSales()
    .filter(({ drawer }) => drawer !== undefined && drawer.tillId === tillId)
    .reduce((sum, { drawer }) => sum.plus(drawer?.cash ?? 0), toDecimal(0))
    .toNumber();

/** The cash in a drawer that the server's figures know nothing of: this device still has to send its sales. */
export function useUnsentCash(tillId: string | undefined): number {
  const client = useQueryClient();
  const read = () => cashIn(tillId);
  const cash = useSyncExternalStore(subscribeToOfflineSales, read, read);
  const before = useRef(cash);
  useEffect(() => {
    // What is no longer unsent is in the server's figures by now.
    if (tillId && cash !== before.current) refreshFigures(client, tillId);
    before.current = cash;
  }, [client, tillId, cash]);
  return cash;
}

/** As it is at this moment. */
export async function readUnsentCash(tillId: string): Promise<number> {
  await refreshOfflineSales();
  return cashIn(tillId);
}
