import { withinLimit } from '@/core/api/timeLimit';

const LIMIT_MS = 4000;

/**
 * For what a sheet asks the service before it names a total: a silent one must not keep people waiting.
 * Without an answer, the charge asks again before anybody pays.
 */
export const pricedInTime = <Answer>(asking: Promise<Answer>): Promise<Answer> =>
  withinLimit(asking, { milliseconds: LIMIT_MS });
