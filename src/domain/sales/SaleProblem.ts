import { NotSentError } from '@/core/errors/NotSentError';

/** What keeps a sale from going on, in words for the cashier. */
export class SaleProblem extends NotSentError {
  override name = 'SaleProblem';
}
