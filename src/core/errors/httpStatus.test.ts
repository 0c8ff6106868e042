/*
 * Pins which failures leave open whether a write was done: a lost connection or a 504 does, while
 * a 409, a 500 or a rate limit doesn't.
 */
import { ApiError, RateLimitError } from '@/core/api/apiError';
import { isUnanswered } from './httpStatus';

test.each([
  ['a broken line', new TypeError('Network request failed'), true],
  ['a gateway that waited in vain', new ApiError(504), true],
  ['a refusal', new ApiError(409, { status: 409 }), false],
  ['a failure of the server itself', new ApiError(500), false],
  ['too many attempts', new RateLimitError(30), false],
])('after %s, whether the write was done is open: %p', (_what, error, isOpen) => {
  expect(isUnanswered(error)).toBe(isOpen);
});
