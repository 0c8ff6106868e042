import { isSwitchedOn } from '@/domain/branches/isSwitchedOn';
import type { BranchSettings } from '@/domain/branches/types';
import { colleagueOf } from '@/domain/sales/cart/colleaguesCart';
import type { StoredCart } from '@/domain/sales/cart/types';

/** Whether the sale in the cart ends with the till. A colleague who has one of their own comes back to theirs. */
export function endsCart(
  cart: Pick<StoredCart, 'items' | 'filledBy'>,
  userId: string | undefined,
  settings: BranchSettings | undefined,
): boolean {
  const isColleagues = colleagueOf(cart, userId) !== null;
  const isForOtherTill = isColleagues && isSwitchedOn(settings, 'allowMultipleOpenSessions');
  return cart.items.length > 0 && !isForOtherTill;
}
