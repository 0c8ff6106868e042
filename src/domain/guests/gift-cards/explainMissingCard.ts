import { ApiError } from '@/core/api/apiError';
import { extractErrorCode } from '@/core/errors/errorMessage';
import { httpStatusOf } from '@/core/errors/httpStatus';

/** For a request with a typed code: the service refuses one that it doesn't know without a word. */
export function explainMissingCard(error: unknown): never {
  const isUnknown = httpStatusOf(error) === 404 && extractErrorCode(error) === undefined;
  throw isUnknown ? new ApiError(404, { status: 404, errorCode: 'GIFT_CARD_NOT_FOUND' }) : error;
}
