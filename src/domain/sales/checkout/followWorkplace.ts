import { addToast } from '@/core/notices/addToast';
import { branchWorkDone } from '@/core/session/changeBranch';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { accountName } from '../cart/accountName';
import { isFree, useActiveOrderStore } from '../cart/activeOrderStore';
import type { ActiveOrder } from '../cart/types';
import { useSentCarts } from './sale-record/sentCarts';
import { leaveUnfinishedCart } from './sale-record/unfinishedCart';

/** By then its sheets are out of sight, which would show the next sale for a moment. */
const LAST_SALE_LEAVES_MS = 500;

/**
 * Called once at start-up: nobody may charge what was put in the cart at another business, sell under an
 * approval that somebody else was given, or serve a table of another branch.
 */
export function followWorkplace() {
  const { persist, getState } = useActiveOrderStore;
  const follow = () => {
    const { user, activeBranchId } = useCurrentUserStore.getState();
    // A change before the device has answered would replace the cart that it holds.
    const isRead = persist.hasHydrated() && useSentCarts.persist.hasHydrated();
    if (!user?.tenantId || !isRead) return;
    getState().showCartOf(user.tenantId);
    const { items, filledBy, takeOver } = getState();
    if (items.length > 0 && !filledBy) takeOver();
    if (!activeBranchId) return;
    if (getState().branchId !== activeBranchId) leaveUnfinishedCart();
    const before = getState();
    before.takeToBranch(activeBranchId);
    const place = placeOf(before);
    if (place && !placeOf(getState())) tellOfLostPlace(place);
    takeUp();
  };
  persist.onFinishHydration(follow);
  useSentCarts.persist.onFinishHydration(follow);
  useCurrentUserStore.subscribe((now, earlier) => {
    if (now.user?.id !== earlier.user?.id) {
      getState().dropApprovals();
      // Whoever comes next hasn't gone to that table, and may serve somebody at the counter.
      if (earlier.user && getState().items.length === 0) getState().clearOrder();
    }
    const isSamePlace =
      now.user?.tenantId === earlier.user?.tenantId &&
      now.activeBranchId === earlier.activeBranchId;
    // Another window of the app may have taken the cart to its own branch.
    if (!isSamePlace) follow();
  });
  useActiveOrderStore.subscribe((cart, earlier) => {
    const hasNews = !isFree(earlier) || cart.unfinished.length > earlier.unfinished.length;
    if (!isFree(cart) || !hasNews) return;
    void branchWorkDone().then(() => setTimeout(takeUp, LAST_SALE_LEAVES_MS));
  });
  follow();
}

function takeUp() {
  if (!useActiveOrderStore.getState().takeUpUnfinished()) return;
  addToast({
    title: 'Volvió lo que quedó a medias',
    description: 'Está en el carrito. Terminalo antes de otra venta.',
    color: 'warning',
  });
}

/** Where the products of the cart would be served, if that is known. */
function placeOf({ items, attachedOrder, place }: ActiveOrder): string | null {
  const { tableLabel } = place;
  if (items.length === 0) return null;
  if (attachedOrder) return accountName({ attachedOrder, tableLabel });
  return tableLabel && `la mesa ${tableLabel}`;
}

const tellOfLostPlace = (place: string) =>
  addToast({
    title: `El carrito ya no va a ${place}`,
    description: 'Es de otra sucursal. Los productos siguen en el carrito.',
    color: 'warning',
  });
