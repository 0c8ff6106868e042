import { addToast } from '@/core/notices/addToast';
import { keyValueStore } from '@/platform/keyValueStore';
import { followCart, useActiveOrderStore } from '../../cart/activeOrderStore';
import { toStoredCart } from '../../cart/storedCart';
import { followSentCarts, useSentCarts } from '../sale-record/sentCarts';

/*
 * The windows of the app on one device share a cart. Each shows what another one makes of it, and only
 * one at a time sells.
 */

/** While it sells, nobody knows better than this window what was sent. */
let isSelling = false;

/** Called once at start-up. */
export function followOtherWindows() {
  const cartKey = useActiveOrderStore.persist.getOptions().name;
  const sentKey = useSentCarts.persist.getOptions().name;
  keyValueStore.onChangeElsewhere((key) => {
    if (key === cartKey) void followCart();
    if (key === sentKey && !isSelling) void followSentCarts();
  });
}

/**
 * Makes a sale once no other window is at one. Answers false, and says so, when that has changed what this
 * window's cashier had in sight.
 */
export async function sellAlone(sell: () => Promise<boolean>): Promise<boolean> {
  if (!keyValueStore.isShared) return sell();
  const shown = whatIsSold();
  return keyValueStore.exclusively('kova-checkout', async () => {
    await Promise.all([followCart(), followSentCarts()]);
    if (whatIsSold() !== shown) {
      // Where nothing is left of it, the cart's sheets say so and close.
      if (useActiveOrderStore.getState().items.length > 0) tellThatChanged();
      return false;
    }
    isSelling = true;
    return sell().finally(() => {
      isSelling = false;
    });
  });
}

const tellThatChanged = () =>
  addToast({
    title: 'El carrito cambió en otra ventana',
    description: 'Revisalo antes de seguir.',
    color: 'warning',
  });

function whatIsSold() {
  const { items, discount, attachedOrder } = toStoredCart(useActiveOrderStore.getState());
  return JSON.stringify([items, discount, attachedOrder?.id]);
}
