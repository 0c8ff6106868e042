/*
 * Keeps a list of online orders in memory, which setPending replaces as a whole and clear empties
 * again.
 */
import { create } from 'zustand';
import type { OnlineOrder } from './types';

type OnlineOrderStore = {
  pending: OnlineOrder[];
  setPending: (pending: OnlineOrder[]) => void;
  clear: () => void;
};

export const useOnlineOrderStore = create<OnlineOrderStore>()((set) => ({
  pending: [],
  setPending: (pending) => set({ pending }),
  clear: () => set({ pending: [] }),
}));
