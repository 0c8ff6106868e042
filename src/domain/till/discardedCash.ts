import { number } from 'superstruct';
import { createDeviceNotes } from '@/core/device/deviceNotes';
import { toDecimal } from '@/core/money/money';
import { useSessionStore } from '@/domain/open-till/sessionStore';
import type { OfflineSale } from '@/domain/sales/offline-queue/decisions/offlineSales';

/** By the till whose closing comes next: the service never hears of such a sale. */
const { useNotes, note } = createDeviceNotes({
  name: 'kova-discarded-cash',
  field: 'discardedCash',
  value: number(),
});

export const discardedCashOf = (tillId: string) => useNotes.getState().discardedCash[tillId] ?? 0;

/** Answers how to take it back. */
export function noteDiscardedCash({ drawer }: Pick<OfflineSale, 'drawer'>): () => void {
  if (!drawer) return () => undefined;
  const tillId = useSessionStore.getState().activeSession?.id ?? drawer.tillId;
  const add = (cash: number) =>
    note(tillId, toDecimal(discardedCashOf(tillId)).plus(cash).toNumber());
  add(drawer.cash);
  return () => add(-drawer.cash);
}
