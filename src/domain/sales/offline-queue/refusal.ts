import { RateLimitError } from '@/core/api/apiError';
import { extractErrorCode } from '@/core/errors/errorMessage';

/** From here on it is no judgement of what was sent. */
const FIRST_FAILURE = 500;
/** What a gate answers for a server that doesn't. */
const SERVICE_DOWN = [502, 503, 504];
/** The same, or the session has ended, or the server wants to be left alone. */
const OUTAGES = [401, 429, ...SERVICE_DOWN];
/** By which the server tells that an order or a payment takes nothing any more. */
const FINAL_CONFLICTS = ['POS_ORDER_CLOSED', 'PAYMENT_NOT_PENDING'];
/** The till was closed, or everybody has their own by now. */
const TILL_CONFLICTS = ['POS_SESSION_NOT_OPEN', 'POS_SESSION_NOT_OWNED', 'NO_OPEN_SESSION'];

type FailedRequest = {
  status?: number;
  response?: { status: number };
  retryAfter?: number;
  orderId?: string;
  paymentId?: string;
};

/** What a failed request tells. */
export function refusalOf(error: unknown) {
  const failed: FailedRequest = Object(error);
  const status =
    error instanceof RateLimitError ? 429 : (failed.status ?? failed.response?.status ?? null);
  const code = extractErrorCode(error);
  const conflict = status === 409 ? code : undefined;
  const isOutage = status === null || OUTAGES.includes(status);
  const mayWait = status === null || status >= FIRST_FAILURE;
  return {
    /** Null when no answer came. */
    status,
    /** Nothing else would fare better now, and it isn't the sale's fault. */
    isOutage,
    /** No fault of the sale, which may be sent again later. What was sent may have arrived. */
    mayWait,
    /** The service doesn't answer at all, so that no other sale would get through either. */
    isServiceDown: status === null || SERVICE_DOWN.includes(status),
    /** It tells nothing about the order. With a deleted branch, that may come back. */
    isUnjudged: isOutage || mayWait || code === 'BRANCH_NOT_FOUND',
    /** How long the server wants to be left alone. */
    pauseMs: (failed.retryAfter ?? 0) * 1000,
    code,
    conflict,
    isFinal: conflict !== undefined && FINAL_CONFLICTS.includes(conflict),
    needsOtherTill: code !== undefined && TILL_CONFLICTS.includes(code),
    /** The record that the server already has, when it names it. */
    orderId: failed.orderId,
    paymentId: failed.paymentId,
  };
}
