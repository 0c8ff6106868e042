import { addToast, dismissNotice } from '@/core/notices/addToast';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { accountName } from '../../cart/accountName';
import { useActiveOrderStore } from '../../cart/activeOrderStore';
import { isRoundUnanswered } from '../sale-record/sentCarts';
import { leaveUnfinishedCart } from '../sale-record/unfinishedCart';
import { giveUpSale } from './giveUpSale';
import { warnOfSentLines } from './warnOfSentLines';

/**
 * A round that was sent is told of nowhere: whoever pressed the wrong button has to find out from this. It names the
 * account, because the way back from one round may give up another.
 */
const unsentRound = (round: Parameters<typeof accountName>[0]) => ({
  title: 'La ronda no se envió',
  description: `Era para ${accountName(round)}.`,
  timeout: 10_000,
});

let unsent = { accountId: '', notice: '' };

/**
 * Once its account was sent another round, people would take it for that one, and send it again. For any other account,
 * it is still the way back.
 */
export function endUnsentRound(accountId: string) {
  if (accountId === unsent.accountId) dismissNotice(unsent.notice);
}

/**
 * Every way of emptying an unsold cart, which `empty` does. The notice brings it back: what was added
 * meanwhile is emptied then, with a notice, too.
 */
export function giveUpCart(empty: () => void) {
  const cart = useActiveOrderStore.getState();
  const before = cart.snapshotCart();
  const userId = useCurrentUserStore.getState().user?.id;
  empty();
  if (cart.items.length === 0) return;
  void giveUpSale(cart);
  const { attachedOrder, place } = cart;
  const round = attachedOrder && { attachedOrder, tableLabel: place.tableLabel };
  // The kitchen may have it all the same.
  const mayBeSent = round !== null && isRoundUnanswered(round.attachedOrder.id);
  if (mayBeSent) warnOfSentLines(round);
  const notice = addToast({
    ...(round && !mayBeSent ? unsentRound(round) : { title: 'Carrito vaciado' }),
    action: {
      label: 'Deshacer',
      onPress() {
        // Another business may have signed in since.
        if (useActiveOrderStore.getState().tenantId !== cart.tenantId) return;
        leaveUnfinishedCart();
        giveUpCart(cart.clearOrder);
        cart.restoreCart(before);
        // What a manager has allowed one person, the next one has to ask for again.
        if (useCurrentUserStore.getState().user?.id !== userId) cart.dropApprovals();
      },
    },
  });
  if (round && !mayBeSent) unsent = { accountId: round.attachedOrder.id, notice };
}

export const emptyCart = () => giveUpCart(useActiveOrderStore.getState().clearOrder);

/** 0 takes the line out. The last one takes everything else of its sale along. */
export function changeQuantity(localId: string, quantity: number) {
  const { items, updateQuantity } = useActiveOrderStore.getState();
  const change = () => updateQuantity(localId, quantity);
  const isEmptied = quantity <= 0 && items.every((line) => line.localId === localId);
  if (isEmptied) giveUpCart(change);
  else change();
}
