/*
 * Redeems points or cashback on an order that exists already, through the endpoint that fits the
 * intent. A refusal because the order has its redemption counts as success, so repeating the call
 * after a lost answer does no harm. Success reads the order again, while any other error is shown
 * and reads the program again.
 */
import { mutationOptions } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { orderKeys } from '@/core/cache/queryKeys';
import { refresh } from '@/core/cache/refresh';
import { extractErrorCode } from '@/core/errors/errorMessage';
import { showErrorToast } from '@/core/errors/errorToast';
import type { LoyaltyIntent } from './loyaltyDraft';
import { lpKeys } from './loyaltyQueries';

type Redemption = { orderId: string; identifier: string; intent: LoyaltyIntent };

export const redeemLoyaltyMutation = mutationOptions({
  // Once `passIfRedeemed` swallows the refusal, the promise resolves with undefined and
  // `onSuccess` runs; what it throws again goes to `onError`.
  mutationFn: ({ orderId, identifier, intent }: Redemption) =>
    requestOf(identifier, orderId, intent).json<unknown>().catch(passIfRedeemed),
  onSuccess: (_answer, { orderId }, _before, { client }) =>
    refresh(client, orderKeys.detail(orderId)),
  onError(error, _redemption, _before, { client }) {
    showErrorToast(error);
    // The owner may have changed the program since the points were entered.
    refresh(client, lpKeys.current());
  },
});

function requestOf(identifier: string, posOrderId: string, intent: LoyaltyIntent) {
  const customer = { identifier, posOrderId };
  return intent.kind === 'POINTS'
    ? apiClient.post('loyalty/accounts/redeem', { json: { ...customer, points: intent.points } })
    : apiClient.post('loyalty/accounts/redeem-cashback', {
        json: { ...customer, amount: intent.amount },
      });
}

/** An order takes one redemption, so this one was made before, and only its answer got lost. */
function passIfRedeemed(error: unknown) {
  if (extractErrorCode(error) !== 'LOYALTY_ALREADY_REDEEMED') throw error;
}
