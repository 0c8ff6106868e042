import { buildRoundAddItems } from '@/domain/orders/orderItems';
import type { DraftItem } from '@/domain/orders/types';
import { linesLeft, linesSent, unitsOf } from '../../cart/linesLeft';
import { useSentCarts } from '../sale-record/sentCarts';

/**
 * The lines of a round, each beside what the service gets. What was sent before the cart changed, and may have arrived,
 * keeps its ids: by them the service knows it again. `isShort` when some of that isn't in the cart any more.
 */
export function roundAsSent(orderId: string, cartId: string, items: readonly DraftItem[]) {
  const { rounds } = useSentCarts.getState();
  const unanswered = rounds.filter((round) => round.orderId === orderId && round.cartId !== cartId);
  let added = [...items];
  let isShort = false;
  const sent = unanswered.flatMap((round) => {
    const known = linesSent(added, round.lines);
    added = linesLeft(added, known);
    isShort ||= unitsOf(known) < unitsOf(round.lines);
    return known.map((line) => ({ line, cartId: round.cartId }));
  });
  const lines = [...sent, ...added.map((line) => ({ line, cartId }))];
  return {
    unanswered,
    added,
    isShort,
    lines: lines.map(({ line }) => line),
    addItems: lines.flatMap((one) => buildRoundAddItems([one.line], one.cartId)),
  };
}
