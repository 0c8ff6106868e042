import { isSwitchedOn } from '@/domain/branches/isSwitchedOn';
import type { BranchSettings } from '@/domain/branches/types';
import { isFree } from '@/domain/sales/cart/activeOrderStore';
import { colleagueOf } from '@/domain/sales/cart/colleaguesCart';
import type { StoredCart } from '@/domain/sales/cart/types';

/**
 * Whether the sale in the cart ends with the till, also one that was only begun for a table. A colleague who has one of
 * their own comes back to theirs.
 */
export function endsCart(
  cart: Pick<StoredCart, 'items' | 'filledBy' | 'place' | 'attachedOrder'>,
  userId: string | undefined,
  settings: BranchSettings | undefined,
): boolean {
  const isColleagues = colleagueOf(cart, userId) !== null;
  const isForOtherTill = isColleagues && isSwitchedOn(settings, 'allowMultipleOpenSessions');
  return !isFree(cart) && !isForOtherTill;
}
