/*
 * Checks three separate questions about a failed write, using real error classes, because the
 * answers depend on the HTTP status or its absence.
 */
import { ApiError, RateLimitError } from '@/core/api/apiError';
import { isServiceDown, mayBeDone, mayPassLater } from './failedWrite';
import { NotSentError } from './NotSentError';

// A 500 and a 504 both may be done, but only 504 counts as the service being down. A 429 did
// nothing, yet may pass later.
test.each([
  ['a broken line', new TypeError('Network request failed'), [true, true, true]],
  ['a gateway that waited in vain', new ApiError(504), [true, true, true]],
  ['a server that stumbled', new ApiError(500), [true, false, true]],
  ['too many attempts', new RateLimitError(30), [false, false, true]],
  ['a request that came too slowly', new ApiError(408), [false, false, true]],
  ['a session that has ended', new ApiError(401), [false, false, true]],
  ['a refusal', new ApiError(409, { status: 409 }), [false, false, false]],
  ['a check of the app itself', new NotSentError(), [false, false, false]],
])('after %s: may be done, service down, may pass later: %p', (_what, error, answers) => {
  expect([mayBeDone(error), isServiceDown(error), mayPassLater(error)]).toEqual(answers);
});
