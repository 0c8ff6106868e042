/** What keeps a sale from going on, in words for the cashier. */
export class SaleProblem extends Error {
  override name = 'SaleProblem';
}
