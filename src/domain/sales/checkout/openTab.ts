import { queryClient } from '@/core/cache/queryClient';
import { useActiveOrderStore } from '../cart/activeOrderStore';
import type { ActiveOrder } from '../cart/types';
import { showPromotionsOfSaved } from '../discounts/showPromotions';
import { tellOfNewAccount } from '../offline-queue/fitting/tellOfNewAccount';
import { type Seat, unansweredRound } from '../offline-queue/storage/queuedSale';
import { send } from '../requests/send';
import { leaveUnheard } from './earlier-attempts/unansweredCharge';
import { printedCart } from './end/printedCart';
import { endUnsentRound } from './given-up/giveUpCart';
import { leaveOutDiscount } from './given-up/joinedAccount';
import { warnOfSentLines } from './given-up/warnOfSentLines';
import { runOfflineOpenTab } from './offline/offlineCheckout';
import { sellEitherWay } from './offline/sellEitherWay';
import { checkoutStore, exclusively, fail } from './on-screen/checkoutStore';
import { finishSale, registerSale, type SoldTicket } from './on-screen/finishSale';
import { saleOnScreen } from './on-screen/saleOnScreen';
import type { Press } from './Press';
import { removeSurcharge } from './payment/payOrder';
import { prepareSale } from './prepareSale';
import { roundAsSent } from './rounds/roundAsSent';
import { knownSale, salesOfCart } from './sale-record/currentSale';
import { forgetRounds, isRoundUnanswered, useSentCarts } from './sale-record/sentCarts';
import { isJoined, mayBeThere, sentToAccountAt } from './sale-record/standing';

export type TabPlace = {
  /** People have seen that the table has an account. */
  joinExisting?: boolean;
  /** What the device knows of it, for an order that has to wait. */
  seat?: Seat;
  /** What the service has of it by now. */
  readSeat?: () => Promise<Seat | undefined>;
};

/** Saves the cart as an order that is paid later. */
export const openTab = (press: Press, place: TabPlace = {}): Promise<boolean> =>
  exclusively(() =>
    sellEitherWay(
      () => openTabOnline(press, place),
      () => openTabOffline(press, place),
      press.offlineTabBlockedReason,
    ),
  );

/**
 * Without a network, what was picked for an account waits as an order of its own, and joins that account wherever its
 * guests are by then.
 */
export const saveRound = (press: Press): Promise<boolean> =>
  exclusively(async () => {
    const { attachedOrder, items, place, commit } = useActiveOrderStore.getState();
    if (!attachedOrder) return false;
    const { id } = attachedOrder;
    const { lines, addItems, isShort } = roundAsSent(id, commit(), items);
    const sentLineIds = isRoundUnanswered(id)
      ? addItems.map(({ offlineId = '' }) => offlineId)
      : undefined;
    // Who has paid first still sits there: nobody should have to tell that when the order arrives.
    const accountIds = attachedOrder.isPaid && !sentLineIds ? [] : [id];
    const isSaved = await openTabOffline(
      // The account keeps its own surcharge.
      { ...press, plainMethodId: undefined },
      {
        seat: {
          isTaken: true,
          accountIds,
          sentLineIds,
          isFirstRound: attachedOrder.isEmpty,
        },
      },
      lines,
    );
    if (!isSaved) return false;
    endUnsentRound(id);
    forgetRounds(({ orderId }) => orderId === id);
    if (isShort) warnOfSentLines({ attachedOrder, tableLabel: place.tableLabel });
    return true;
  });

/**
 * Whether the service would turn the cart down for its table, and use up the approval of its typed prices with that. A
 * table may also look taken because it has got this cart already.
 */
async function wouldWasteApproval({ joinExisting, seat, readSeat }: TabPlace) {
  const cart = useActiveOrderStore.getState();
  if (joinExisting || !seat?.isTaken || !cart.overridePriceApprovalToken) return false;
  if (salesOfCart(cart, useSentCarts.getState()).some(mayBeThere)) return false;
  // Its guests may have paid since the device has heard of them.
  const { isTaken } = (await readSeat?.()) ?? seat;
  return isTaken;
}

async function openTabOnline(press: Press, place: TabPlace) {
  const { joinExisting } = place;
  if (await wouldWasteApproval(place)) {
    checkoutStore.setState({ joinTablePrompt: true });
    return false;
  }
  const resume = () => openTab(press, place);
  const options = { skipExtras: true, joinExisting };
  async function endWithout() {
    const joined = knownSale();
    if (!joined || !isJoined(joined)) return false;
    leaveOutDiscount(joined, useActiveOrderStore.getState());
    return resume();
  }
  const sale = await prepareSale(options, { asker: 'save', resume, endWithout });
  if (!sale) return false;
  const cart = useActiveOrderStore.getState();
  if (!sale.isPaid && !isJoined(sale)) await removeSurcharge(sale);
  leaveUnheard(sale);
  const dishes = printedCart(cart);
  const { orderId } = sale;
  const ticket: SoldTicket = {
    orderId,
    dishes,
    tableLabel: cart.place.tableLabel,
    isJoined: isJoined(sale),
    sentAt: sentToAccountAt(sale),
    repeated: sale.standing === 'presumed' ? 'perhaps' : undefined,
  };
  await finishSale(ticket, press);
  // An earlier charge had arrived after all.
  if (sale.isPaid) registerSale(sale.orderId, dishes, press);
  else {
    press.onOpenTab?.(ticket);
    void showPromotionsOfSaved(queryClient, sale.orderId, cart.place.tableLabel);
    if (joinExisting && !ticket.isJoined) {
      const placed = { ...cart.place, orderId, locationId: sale.locationId };
      void tellOfNewAccount(send, placed).catch(() => undefined);
    }
  }
  return true;
}

async function openTabOffline(
  press: Press,
  { seat }: TabPlace,
  items: ActiveOrder['items'] = useActiveOrderStore.getState().items,
) {
  const sale = saleOnScreen();
  if (!sale) return false;
  const cart = { ...useActiveOrderStore.getState(), items };
  const isPlaced = sale.orderId !== null && (sale.hasDiscount || !cart.discount);
  if (press.offlineTabBlockedReason && !isPlaced) return fail(press.offlineTabBlockedReason);
  const problem = await runOfflineOpenTab(press.plainMethodId, seat, items);
  if (problem) return fail(problem);
  leaveUnheard(sale);
  await finishSale();
  press.onOfflineTab?.(printedCart(cart), cart.place.tableLabel, unansweredRound(seat));
  return true;
}
