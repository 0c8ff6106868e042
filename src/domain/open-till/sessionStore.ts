import { create } from 'zustand';
import { persist } from 'zustand/middleware';
import { persistedRecord } from '@/core/device/persistStorage';
import type { PosSession } from './types';

type Tills = {
  /** The till that this device sells on, which it remembers over a restart. */
  activeSession: PosSession | null;
  lastClosedSession: PosSession | null;
};

type TillOperations = {
  setActiveSession: (session: PosSession | null) => void;
  setLastClosedSession: (session: PosSession | null) => void;
};

/** Reading the device takes time, and what it holds is older than anything set meanwhile. */
let isNewerThanDevice = false;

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
      merge: (stored, current) =>
        isNewerThanDevice ? current : { ...current, ...(stored as Pick<Tills, 'activeSession'>) },
    },
  ),
);

useSessionStore.subscribe(() => {
  isNewerThanDevice = true;
});

/** Sales are booked on it, so a till without an id or a branch counts as none. */
function readStoredTill(stored: unknown): Pick<Tills, 'activeSession'> | null {
  const { activeSession } = (stored ?? {}) as { activeSession?: Partial<PosSession> | null };
  const isTill =
    typeof activeSession?.id === 'string' && typeof activeSession.locationId === 'string';
  return isTill ? { activeSession: activeSession as PosSession } : null;
}
