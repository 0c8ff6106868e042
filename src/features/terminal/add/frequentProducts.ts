import { deviceStore } from '@/core/device/deviceStore';

type FrequentProducts = {
  /** How often each product was picked on this device, by id and in the order of first picks. */
  pickCounts: Readonly<Record<string, number>>;
};

const { useStore, change, hydrate } = deviceStore<FrequentProducts>({
  key: 'kova-pos-frequent-products',
  initial: { pickCounts: {} },
  read(text) {
    const { pickCounts } = JSON.parse(text).state;
    return Object.values(pickCounts).every(Number.isFinite) ? { pickCounts } : null;
  },
  write: (state) => JSON.stringify({ state, version: 0 }),
});

void hydrate();

export const useFrequentProductsStore = useStore;

export const recordPick = (productId: string) =>
  change(({ pickCounts }) => ({
    pickCounts: { ...pickCounts, [productId]: (pickCounts[productId] ?? 0) + 1 },
  }));
