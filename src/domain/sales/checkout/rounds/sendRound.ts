import { serviceNow } from '@/core/dates/serviceClock';
import { isServiceDown, mayBeDone } from '@/core/errors/failedWrite';
import { addToast } from '@/core/notices/addToast';
import { runMutation } from '@/core/writes/runMutation';
import { modifyOrderMutation, ROUND_NOTICE } from '@/domain/orders/orderQueries';
import { type PrintedOrder, printedAccount, printedOrder } from '@/domain/orders/printedOrder';
import type { DraftItem, PosOrder } from '@/domain/orders/types';
import { approvalHeaders } from '../../approvals/approvalQueries';
import { accountName } from '../../cart/accountName';
import { useActiveOrderStore } from '../../cart/activeOrderStore';
import { takeFromCart } from '../../cart/takeFromCart';
import { checkService } from '../../offline-queue/sending/offlineQueue';
import { SaleProblem } from '../../SaleProblem';
import { printedCart } from '../end/printedCart';
import { warnOfSentLines } from '../given-up/warnOfSentLines';
import { needService } from '../offline/needService';
import { explainPriceApproval } from '../order/priceApproval';
import { takeOverPrices } from '../order/takeOverPrices';
import { isOfCart } from '../sale-record/currentSale';
import { forgetRounds, roundSentAt, useSentCarts } from '../sale-record/sentCarts';
import { storeBeforeSending, storeCart } from '../sale-record/storeBeforeSending';
import type { SentRound } from '../sale-record/types';
import { roundAsSent } from './roundAsSent';
import { withBookedNames } from './withBookedNames';

type Round = {
  /** What the kitchen has to make. */
  round: PrintedOrder;
  /** The order had no dishes: the one of a check-in is opened without any. */
  isFirst: boolean;
};

/** Adds the cart to its open order. The kitchen is told before the device forgets what it has sent. */
export async function sendRound(tellKitchen: (booked: Round) => void): Promise<Round> {
  const { attachedOrder, items, commit } = useActiveOrderStore.getState();
  if (!attachedOrder) throw new SaleProblem('No hay una cuenta adjunta');
  if (items.length === 0) throw new SaleProblem('Agregá al menos un ítem');
  await needService('Sin conexión: la ronda sigue en el carrito.');
  const roundId = commit();
  const cart = useActiveOrderStore.getState();
  const earlier = useSentCarts.getState().rounds.find(({ cartId }) => cartId === roundId);
  const isFirstTry = earlier === undefined;
  const since = earlier ? earlier.since : serviceNow();
  const { addItems, isShort } = noteRound(
    { cartId: roundId, orderId: attachedOrder.id, since },
    items,
  );
  await storeBeforeSending();
  const order = await runMutation(modifyOrderMutation, {
    orderId: attachedOrder.id,
    addItems,
    headers: approvalHeaders(cart.overridePriceApprovalToken),
  }).catch(async (error) => {
    if (isServiceDown(error)) await checkService();
    if (isFirstTry && !mayBeDone(error)) forgetRounds(({ cartId }) => cartId === roundId);
    throw explainPriceApproval(error, 'volvé a enviar la ronda');
  });
  takeOverPrices(cart, order);
  const place = accountName({ attachedOrder, tableLabel: cart.place.tableLabel });
  // It takes the place of the notice that asked to send the round again.
  if (!isFirstTry) {
    addToast({
      title: `La ronda ya está en ${place}`,
      color: 'success',
      dedupeKey: ROUND_NOTICE,
    });
  }
  if (isShort) warnOfSentLines({ attachedOrder, tableLabel: cart.place.tableLabel });
  endRound(order, items);
  const sold = printedCart(cart);
  const dishes = withBookedNames(sold.items, cart.items, order);
  const { orderNumber } = attachedOrder;
  // The cart knows only the round. A colleague may have moved the guests meanwhile, and an allergy that stands on
  // the account holds for the dessert, too.
  const account = { ...printedAccount(order), orderNumber };
  // An earlier try may have arrived before, and nobody knows when.
  const times = isFirstTry
    ? { updatedAt: order.updatedAt }
    : { createdAt: roundSentAt(order.id) ?? order.createdAt, updatedAt: undefined };
  const booked = {
    round: printedOrder(account, { ...sold, ...times, items: dishes }),
    // A service that answers in short names none at all.
    isFirst: order.items.length > 0 && order.items.length <= addItems.length,
  };
  tellKitchen(booked);
  await storeCart();
  // Not earlier: a crash would bring the cart back, and without this record it would be sent again.
  forgetRounds((known) => isOfCart(cart.tenantId, known));
  return booked;
}

/** Puts the cart on record as a round before it is sent. */
function noteRound(
  { cartId, orderId, since }: Pick<SentRound, 'cartId' | 'orderId' | 'since'>,
  items: readonly DraftItem[],
) {
  const { tenantId } = useActiveOrderStore.getState();
  const { unanswered, added, ...round } = roundAsSent(orderId, cartId, items);
  const lines = added.map(({ localId, quantity }) => ({ localId, quantity }));
  // A cart is added to one order at a time.
  forgetRounds((known) => isOfCart(tenantId, known));
  useSentCarts.setState(({ rounds: others }) => ({
    rounds: [...unanswered, { cartId, tenantId, orderId, lines, since }, ...others],
  }));
  return round;
}

/** What was added while the round was sent becomes the next one. Without any, the terminal is free. */
function endRound({ id, tableId }: PosOrder, sent: readonly DraftItem[]) {
  const { attachedOrder, place, setTable } = useActiveOrderStore.getState();
  if (attachedOrder?.id !== id) return;
  // A colleague has moved the guests: what they order next goes there, and not to whoever sits here now.
  if (place.tableId && tableId && tableId !== place.tableId) setTable(tableId);
  takeFromCart(sent);
}
