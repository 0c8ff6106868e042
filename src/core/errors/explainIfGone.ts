import { ApiError } from '@/core/api/apiError';
import { isExplained } from './errorMessage';
import { httpStatusOf } from './httpStatus';

/** Servers answer no more than a 404 to a write about something that a colleague has just deleted. */
export const explainIfGone = (error: unknown) =>
  httpStatusOf(error) === 404 && !isExplained(error)
    ? new ApiError(404, { errorCode: 'RECORD_GONE' })
    : error;
