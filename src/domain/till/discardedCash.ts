import { createCashNotes } from '@/domain/open-till/cashNotes';
import { useSessionStore } from '@/domain/open-till/sessionStore';
import type { OfflineSale } from '@/domain/sales/offline-queue/decisions/offlineSales';

/** By the till whose closing comes next: the service never hears of such a sale. */
const discarded = createCashNotes({ name: 'kova-discarded-cash', field: 'discardedCash' });

export const discardedCashOf = discarded.cashOf;

/** Answers how to take it back. */
export function noteDiscardedCash({ drawer }: Pick<OfflineSale, 'drawer'>): () => void {
  if (!drawer) return () => undefined;
  const tillId = useSessionStore.getState().activeSession?.id ?? drawer.tillId;
  discarded.add(tillId, drawer.cash);
  return () => discarded.add(tillId, -drawer.cash);
}
