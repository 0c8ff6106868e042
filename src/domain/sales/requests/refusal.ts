import { extractErrorCode } from '@/core/errors/errorMessage';
import { isServiceDown, isTurnedAway, mayPassLater } from '@/core/errors/failedWrite';
import { httpStatusOf } from '@/core/errors/httpStatus';

/** By which the server tells that an order or a payment takes nothing any more. */
const FINAL_CONFLICTS = ['POS_ORDER_CLOSED', 'PAYMENT_NOT_PENDING'];
/** The till was closed, or everybody has their own by now. */
const TILL_CONFLICTS = ['POS_SESSION_NOT_OPEN', 'POS_SESSION_NOT_OWNED', 'NO_OPEN_SESSION'];
/** A gift card can't pay that: nothing was taken from it, whenever the service asks it. */
const BY_CARD = /^GIFT_CARD_/;
/** A dish isn't sold any more, or not here and now, or the stock has run out. */
const ABOUT_A_DISH = /^(PRODUCT_|INSUFFICIENT_STOCK$)/;

type FailedRequest = {
  retryAfter?: number;
  orderId?: string;
  paymentId?: string;
};

/** What a failed request tells of a sale. */
export function refusalOf(error: unknown) {
  const failed: FailedRequest = Object(error);
  const status = httpStatusOf(error) ?? null;
  const code = extractErrorCode(error);
  const conflict = status === 409 ? code : undefined;
  return {
    /** Null when no answer came. */
    status,
    /** Nothing else would fare better now, and it isn't the sale's fault. */
    isOutage: isServiceDown(error) || isTurnedAway(error),
    /** It tells nothing about the order. With a deleted branch, that may come back. */
    isUnjudged: mayPassLater(error) || code === 'BRANCH_NOT_FOUND',
    /** How long the server wants to be left alone. */
    pauseMs: (failed.retryAfter ?? 0) * 1000,
    code,
    conflict,
    /** The server has what was sent, whatever became of its answer. */
    isRepeated: conflict?.includes('DUPLICATE') === true,
    isFinal: conflict !== undefined && FINAL_CONFLICTS.includes(conflict),
    isByCard: BY_CARD.test(code ?? ''),
    isAboutDish: ABOUT_A_DISH.test(code ?? ''),
    needsOtherTill: code !== undefined && TILL_CONFLICTS.includes(code),
    /** The record that the server already has, when it names it. */
    orderId: failed.orderId,
    paymentId: failed.paymentId,
  };
}

/** Passes when the server has no such order, or has closed it already. */
export function passIfRefused(error: unknown) {
  if (refusalOf(error).isUnjudged) throw error;
}

/** Null where the server refuses to tell. */
export const unlessRefused = <Found>(reading: Promise<Found>): Promise<Found | null> =>
  reading.catch((error: unknown) => {
    passIfRefused(error);
    return null;
  });
