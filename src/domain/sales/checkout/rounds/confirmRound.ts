/*
 * Sends the cart as a round to its open order and turns the outcome into what the checkout shows.
 * The caller's callback gets the booked round while sendRound is still running, so a later failure
 * there can follow a round already reported. Refusals end in a failure message, except that a
 * closed account is handed to its own callback.
 */
import { queryClient } from '@/core/cache/queryClient';
import { extractErrorMessage } from '@/core/errors/errorMessage';
import { hapticError } from '@/core/haptics/haptics';
import { addToast } from '@/core/notices/addToast';
import { KITCHEN_ROUND_LABEL } from '@/domain/orders/labels/kitchenRoundLabel';
import { isOfClosedOrder, ROUND_NOTICE } from '@/domain/orders/orderQueries';
import type { PrintedOrder } from '@/domain/orders/printedOrder';
import { useActiveOrderStore } from '../../cart/activeOrderStore';
import { showPromotionsOfSaved } from '../../discounts/showPromotions';
import { SaleProblem } from '../../SaleProblem';
import { endUnsentRound } from '../given-up/giveUpCart';
import { exclusively, fail } from '../on-screen/checkoutStore';
import type { CheckoutCallbacks } from '../on-screen/finishSale';
import { sendRound } from './sendRound';

/** Adds the cart to its open order. */
export const confirmRound = ({ onRoundDelta, onAccountClosed }: CheckoutCallbacks) =>
  exclusively(async () => {
    // Read before sending, since sendRound may change the cart's table on the way. A round booked
    // for table B from a cart at table A gets null, not A's label.
    const { tableId, tableLabel } = useActiveOrderStore.getState().place;
    try {
      const tableOf = (round: PrintedOrder) => (round.tableId === tableId ? tableLabel : null);
      const { round } = await sendRound(({ round, isFirst }) =>
        onRoundDelta?.(round, tableOf(round), isFirst ? null : KITCHEN_ROUND_LABEL),
      );
      endUnsentRound(round.id);
      void showPromotionsOfSaved(queryClient, round.id, tableOf(round));
      return true;
    } catch (error) {
      if (error instanceof SaleProblem) {
        // The cart shows no errors, and only what the server refuses has a notice of its own.
        addToast({ title: error.message, color: 'danger', dedupeKey: ROUND_NOTICE });
        return fail(error.message);
      }
      if (isOfClosedOrder(error)) {
        hapticError();
        onAccountClosed?.();
        return false;
      }
      // The title stands in only when the description is null or undefined.
      const { title, description } = extractErrorMessage(error);
      return fail(description ?? title);
    }
  });
