import { rowsOf, type State } from '../state';

/** The percentage that products without a rate of their own are charged. Null without one in force. */
export function defaultTaxRate(state: State, tenantId: string): number | null {
  const rate = rowsOf(state.taxRates, tenantId).find(
    ({ isDefault, isActive, deletedAt }) => isDefault && isActive && !deletedAt,
  );
  return rate ? Number(rate.percentage) : null;
}
