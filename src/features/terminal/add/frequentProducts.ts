import { create } from 'zustand';
import { persist } from 'zustand/middleware';
import { persistedRecord } from '@/core/session/persistStorage';

type FrequentProducts = {
  /** How often each product was picked on this device, by id and in the order of first picks. */
  pickCounts: Readonly<Record<string, number>>;
  recordPick: (productId: string) => void;
};

export const useFrequentProductsStore = create<FrequentProducts>()(
  persist(
    (set) => ({
      pickCounts: {},
      recordPick: (productId) =>
        set(({ pickCounts }) => ({
          pickCounts: { ...pickCounts, [productId]: (pickCounts[productId] ?? 0) + 1 },
        })),
    }),
    {
      name: 'kova-pos-frequent-products',
      storage: persistedRecord('local', readStoredCounts),
      partialize: ({ pickCounts }) => ({ pickCounts }),
    },
  ),
);

function readStoredCounts(stored: unknown): Pick<FrequentProducts, 'pickCounts'> | null {
  const { pickCounts } = (stored ?? {}) as Partial<FrequentProducts>;
  const isUsable = pickCounts && Object.values(pickCounts).every(Number.isFinite);
  return isUsable ? { pickCounts } : null;
}
