import { create } from 'zustand';
import { persist } from 'zustand/middleware';
import { persistedRecord } from '@/core/session/persistStorage';
import type { ServerAmount } from '@/domain/orders/types';

/** One cash drawer's working period, as the server keeps it. */
export type PosSession = {
  id: string;
  locationId: string;
  /** Whose till it is; where that is missing, whoever opened it. */
  userId: string | null;
  openedBy: string;
  status: 'OPEN' | 'CLOSED';
  openedAt: string;
  closedAt: string | null;
  openingFloat: ServerAmount;
  expectedCash: ServerAmount | null;
  countedCash: ServerAmount | null;
  /** Counted minus expected. */
  difference: ServerAmount | null;
  closingNotes: string | null;
};

type Tills = {
  /** The till that this device sells on, which it remembers over a restart. */
  activeSession: PosSession | null;
  lastClosedSession: PosSession | null;
};

type TillOperations = {
  setActiveSession: (session: PosSession | null) => void;
  setLastClosedSession: (session: PosSession | null) => void;
};

export const useSessionStore = create<Tills & TillOperations>()(
  persist(
    (set) => ({
      activeSession: null,
      lastClosedSession: null,
      setActiveSession: (activeSession) => set({ activeSession }),
      setLastClosedSession: (lastClosedSession) => set({ lastClosedSession }),
    }),
    {
      name: 'kova-active-session',
      storage: persistedRecord('session', readStoredTill),
      partialize: ({ activeSession }) => ({ activeSession }),
    },
  ),
);

/** Sales are booked on it, so a till without an id or a branch counts as none. */
function readStoredTill(stored: unknown): Pick<Tills, 'activeSession'> | null {
  const { activeSession } = (stored ?? {}) as { activeSession?: Partial<PosSession> | null };
  const isTill =
    typeof activeSession?.id === 'string' && typeof activeSession.locationId === 'string';
  return isTill ? { activeSession: activeSession as PosSession } : null;
}
