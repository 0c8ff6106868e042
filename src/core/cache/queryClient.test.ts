import { ApiError, RateLimitError } from '@/core/api/apiError';
import { shouldRetryQuery } from './queryClient';

it.each<[string, unknown, boolean]>([
  ['a refusal', new ApiError(404, { status: 404 }), false],
  ['a refusal without a description', new ApiError(403), false],
  ['an expired token', new ApiError(401), true],
  ['a time-out of the server', new ApiError(408), true],
  ['a fault of the server', new ApiError(500), true],
  ['too many requests', new RateLimitError(60), true],
  ['no network', new TypeError('Network request failed'), true],
  ['an empty rejection', undefined, true],
])('tries twice more, or not at all, after %s', (_case, error, isRetried) => {
  expect([0, 1, 2].map((count) => shouldRetryQuery(count, error))).toEqual([
    isRetried,
    isRetried,
    false,
  ]);
});
