import { type Infer, record, string, type } from 'superstruct';
import { create } from 'zustand';
import { persist } from 'zustand/middleware';
import { persistedRecord } from '@/core/device/persistStorage';
import { readStored } from '@/core/device/storedShapes';

/** What this device calls its payments, by their ids on the server. */
const ownPayments = type({ offlineIds: record(string(), string()) });

type OwnPayments = Readonly<Infer<typeof ownPayments>>;

/** More than one order has, and fewer than a day brings. */
const KEPT = 100;

/**
 * The server's list of payments may leave out how the devices call them. Two equal parts of a sale could
 * then stand in for one another, so the device remembers which is which, also over a restart.
 */
export const useOwnPayments = create<OwnPayments>()(
  persist((): OwnPayments => ({ offlineIds: {} }), {
    name: 'kova-own-payments',
    version: 0,
    storage: persistedRecord('local', (stored) => readStored(stored, ownPayments)),
    // Reading the device takes time, and a payment may be faster.
    merge: (stored, { offlineIds }) => ({
      offlineIds: { ...(stored as OwnPayments | undefined)?.offlineIds, ...offlineIds },
    }),
  }),
);

export function noteOwnPayment(paymentId: string, offlineId: string) {
  const { [paymentId]: _known, ...others } = useOwnPayments.getState().offlineIds;
  const latest = Object.entries(others).slice(1 - KEPT);
  useOwnPayments.setState({ offlineIds: Object.fromEntries([...latest, [paymentId, offlineId]]) });
}

export const offlineIdOf = (paymentId: string): string | undefined =>
  useOwnPayments.getState().offlineIds[paymentId];
