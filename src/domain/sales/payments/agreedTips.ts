import { type Infer, number, record, string, type } from 'superstruct';
import { create } from 'zustand';
import { persist } from 'zustand/middleware';
import { persistedRecord } from '@/core/device/persistStorage';
import { readStored } from '@/core/device/storedShapes';

const agreedTips = type({ byOrder: record(string(), number()) });

type AgreedTips = Readonly<Infer<typeof agreedTips>>;

/** More than are open on one evening. */
const KEPT = 100;

/**
 * What guests who share an account have still to give as a tip. They agree to it before the first of them
 * pays, and the service only knows the tips that it has received.
 */
const useAgreedTips = create<AgreedTips>()(
  persist((): AgreedTips => ({ byOrder: {} }), {
    name: 'kova-agreed-tips',
    version: 0,
    storage: persistedRecord('local', (stored) => readStored(stored, agreedTips)),
  }),
);

export const agreedTipOf = (orderId: string): number =>
  useAgreedTips.getState().byOrder[orderId] ?? 0;

export function noteAgreedTip(orderId: string, left: number) {
  const { [orderId]: _known, ...others } = useAgreedTips.getState().byOrder;
  const latest = Object.entries(others).slice(1 - KEPT);
  const own = left > 0 ? [[orderId, left]] : [];
  useAgreedTips.setState({ byOrder: Object.fromEntries([...latest, ...own]) });
}
