import { create } from 'zustand';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import type { SplitLine } from './splitLine';

type RememberedSplit = { cartId: string | null; lines: readonly SplitLine[] };

/** Outlives the sheet: what is paid of a cart must not be charged again. */
const useSplitStore = create<RememberedSplit>(() => ({ cartId: null, lines: [] }));

export const rememberSplit = (lines: readonly SplitLine[]) =>
  useSplitStore.setState({ cartId: useActiveOrderStore.getState().committedOfflineId, lines });

/** The lines of a split payment that has sent some of the cart's money, if there is one. */
export function useBegunSplit(): readonly SplitLine[] | null {
  const cartId = useActiveOrderStore((cart) => cart.committedOfflineId);
  const split = useSplitStore();
  const isOfCart = cartId !== null && cartId === split.cartId;
  return isOfCart && split.lines.some(({ sent }) => sent) ? split.lines : null;
}
