import { create } from 'zustand';
import { persist } from 'zustand/middleware';
import { persistedRecord } from '@/core/device/persistStorage';
import type { PosSession } from './types';

type Tills = {
  /** The till that this device sells on, which it remembers over a restart. */
  activeSession: PosSession | null;
  /** Until somebody has read how it came out, or the next one is open. */
  lastClosedSession: PosSession | null;
  /**
   * By the branches that the device has left. Whoever comes back during an outage goes on selling: only the service
   * could name the till again.
   */
  elsewhere: Record<string, PosSession>;
};

type TillOperations = {
  setActiveSession: (session: PosSession | null) => void;
  setLastClosedSession: (session: PosSession | null) => void;
};

type Stored = Pick<Tills, 'activeSession' | 'elsewhere'>;

/** Reading the device takes time, and what it holds is older than anything set meanwhile. */
let isNewerThanDevice = false;

export const useSessionStore = create<Tills & TillOperations>()(
  persist(
    (set) => ({
      activeSession: null,
      lastClosedSession: null,
      elsewhere: {},
      setActiveSession: (activeSession) =>
        set(({ lastClosedSession }) => {
          const isNext = activeSession !== null && activeSession.id !== lastClosedSession?.id;
          return { activeSession, lastClosedSession: isNext ? null : lastClosedSession };
        }),
      setLastClosedSession: (lastClosedSession) => set({ lastClosedSession }),
    }),
    {
      name: 'kova-active-session',
      storage: persistedRecord('session', readStoredTills),
      partialize: ({ activeSession, elsewhere }) => ({ activeSession, elsewhere }),
      merge: (stored, current) =>
        isNewerThanDevice ? current : { ...current, ...(stored as Stored) },
    },
  ),
);

useSessionStore.subscribe(() => {
  isNewerThanDevice = true;
});

/** Sales are booked on it, so a till without an id or a branch counts as none. */
const isTill = (till: Partial<PosSession> | null | undefined): till is PosSession =>
  typeof till?.id === 'string' && typeof till.locationId === 'string';

function readStoredTills(stored: unknown): Stored {
  const { activeSession, elsewhere } = (stored ?? {}) as Partial<Stored>;
  const others = Object.entries(elsewhere ?? {}).filter(([, till]) => isTill(till));
  return {
    activeSession: isTill(activeSession) ? activeSession : null,
    elsewhere: Object.fromEntries(others),
  };
}
