/*
 * Runs the look for a late order against a `settle` that rejects each time, and counts its calls:
 * a failure that may pass keeps the look going, while a missing order or a problem for people ends
 * it.
 */
import { ApiError } from '@/core/api/apiError';
import { SaleProblem } from '../../SaleProblem';
import { NOTHING_SENT } from '../sale-record/types';
import { lookForLateOrder } from './lookForLateOrder';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/** Right after the app's start, it looks a second time in any case. */
const MOST_LOOKS = 2;

it.each<[string, Error, boolean]>([
  ['the line is broken', new TypeError('Failed to fetch'), true],
  ['the service stumbles', new ApiError(500), true],
  ['the order is not there', new ApiError(404), false],
  ['people have to see to it', new SaleProblem('Devolvelos'), false],
])(
  'where %s, an order that came late is looked for until that is over, or left to people',
  async (...row) => {
    const [cartId, failure, isLookedForAgain] = row;
    const settle = jest.fn(() => Promise.reject(failure));
    lookForLateOrder({ ...NOTHING_SENT, tenantId: null, lines: [], cartId }, settle);
    // The first look rests 60 000 ms, so five minutes leave room for it and for the repeats after
    // it.
    await jest.advanceTimersByTimeAsync(300_000);
    expect(settle.mock.calls.length > MOST_LOOKS).toBe(isLookedForAgain);
  },
);
