import { formatCLP } from '@/core/money/money';
import { hasPermission } from '@/core/permissions/grants';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { askEitherOr } from '@/ui';
import { useActiveOrderStore } from '../cart/activeOrderStore';
import { cartGuest } from '../cart/cartGuest';
import { colleagueOf } from '../cart/colleaguesCart';
import type { CartOwner } from '../cart/types';
import { moneyOnCart, moneyOnCartText } from './earlier-attempts/useMoneyOnCart';
import { emptyCart } from './given-up/giveUpCart';
import { useSentCarts } from './sale-record/sentCarts';

export const CART_ANSWERS = { goOn: 'Seguir con él', empty: 'Vaciar' };

/** Below what is known of it. */
export const WHERE_MONEY_STAYS = 'Si lo vaciás, buscá su orden en Pedidos.';

export const whoseCartTitle = ({ name }: CartOwner) => `El carrito es de ${name}`;

/** Whoever brings an emptied cart back isn't asked once more. */
export function emptyColleaguesCart() {
  useActiveOrderStore.getState().takeOver();
  emptyCart();
}

type Next = {
  /** What becomes of the cart's products if people go on with it. */
  outcome?: string;
  isStillWanted?: () => boolean;
};

/**
 * For products that are about to join the cart from another screen than the terminal, which asks the same on its
 * own page. Answers false where nobody has decided, or when what they were about to do is gone by then.
 */
export async function settleColleaguesCart({
  outcome,
  isStillWanted,
}: Next = {}): Promise<boolean> {
  const cart = useActiveOrderStore.getState();
  const colleague = colleagueHere();
  if (!colleague) return true;
  const goesOn = await askEitherOr({
    title: whoseCartTitle(colleague),
    message: [contentOf(cart), outcome].filter(Boolean).join('\n\n'),
    confirmLabel: CART_ANSWERS.goOn,
    cancelLabel: CART_ANSWERS.empty,
  });
  if (goesOn === null || isStillWanted?.() === false) return false;
  // Another window may have settled it meanwhile.
  if (!colleagueHere()) return true;
  if (goesOn) cart.takeOver();
  else emptyColleaguesCart();
  return true;
}

const colleagueHere = () =>
  colleagueOf(useActiveOrderStore.getState(), useCurrentUserStore.getState().user?.id);

function contentOf(cart: ReturnType<typeof useActiveOrderStore.getState>): string {
  const { permissions, activeBranchId } = useCurrentUserStore.getState();
  const money = moneyOnCart(cart, useSentCarts.getState());
  return [
    cartGuest(cart, hasPermission(permissions, 'CUSTOMERS_VIEW', activeBranchId)),
    ...cart.items.map(({ quantity, name }) => `${quantity} × ${name}`),
    `Total ${formatCLP(cart.grandTotal())}`,
    money && `${moneyOnCartText(money)}. ${WHERE_MONEY_STAYS}`,
  ]
    .filter(Boolean)
    .join('\n');
}
