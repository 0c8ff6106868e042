import { useCurrentUser } from '@/core/session/currentUserStore';
import { useActiveOrderStore } from './activeOrderStore';
import type { StoredCart } from './types';

type Cart = Pick<StoredCart, 'items' | 'filledBy'>;

/** Whose cart it is, where that is somebody else than the person who is here now. */
export const colleagueOf = ({ items, filledBy }: Cart, userId: string | undefined) =>
  items.length > 0 && filledBy?.id !== userId ? filledBy : null;

export function useColleaguesCart() {
  const userId = useCurrentUser()?.id;
  return useActiveOrderStore((cart) => colleagueOf(cart, userId));
}
