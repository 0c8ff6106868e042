import { create } from 'zustand';

const useStore = create<{ order: { id: string; label: string } | null }>()(() => ({ order: null }));

/** What a notice offers to void, with a manager's PIN where one is needed, whatever screen is open. */
export const useOrderToVoid = () => useStore(({ order }) => order);

export const askToVoid = (order: { id: string; label: string } | null) =>
  useStore.setState({ order });
