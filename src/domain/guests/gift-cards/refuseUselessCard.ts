import { ApiError } from '@/core/api/apiError';
import { withinLimit } from '@/core/api/timeLimit';
import { extractErrorCode } from '@/core/errors/errorMessage';
import { toDecimal } from '@/core/money/money';
import { takeEarlyReading } from './earlyReadings';
import { type CardPayment, CardTooSmall } from './explainRefusedCard';
import { canPayWith, type GiftCard, isExpired } from './giftCard';
import { fetchGiftCardBalance } from './giftCardQueries';

/** Without an answer by then, the service itself judges the card. */
const PATIENCE_MS = 2000;

/**
 * Fails for a card that can't pay. Some services ask the card only when its payment is completed, and then take no other
 * in place of the one that was begun (`begunPaymentsCount`): a table that showed an expired card could never be
 * charged.
 */
export async function refuseUselessCard(payment: CardPayment): Promise<void> {
  const early = takeEarlyReading(payment.giftCardCode);
  const reading = withinLimit(early ?? fetchGiftCardBalance(payment.giftCardCode), {
    milliseconds: PATIENCE_MS,
  });
  const card = await reading.catch((error: unknown) => {
    if (extractErrorCode(error) === 'GIFT_CARD_NOT_FOUND') throw error;
    return null;
  });
  const problem = card && problemOf(card, payment);
  if (!problem) return;
  // It may have got its money back since, from an order that was given up for this one.
  if (early) return refuseUselessCard(payment);
  throw problem;
}

function problemOf(card: GiftCard, payment: CardPayment): Error | null {
  const errorCode = whyUseless(card);
  if (errorCode) return new ApiError(409, { status: 409, errorCode });
  const due = toDecimal(payment.amount).plus(payment.tip ?? 0);
  return due.greaterThan(card.balance) ? new CardTooSmall(payment, Number(card.balance)) : null;
}

function whyUseless(card: GiftCard): string | null {
  if (canPayWith(card) || card.status === 'DEPLETED') return null;
  if (card.status === 'VOID') return 'GIFT_CARD_VOIDED';
  return isExpired(card) || card.status === 'EXPIRED'
    ? 'GIFT_CARD_EXPIRED'
    : 'GIFT_CARD_NOT_ACTIVE';
}
