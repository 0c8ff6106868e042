import type { TaxRate } from './taxRate';

/** What products without a rate of their own are charged. Without one they are sold without IVA. */
export const rateInForce = (rates: readonly TaxRate[]): TaxRate | undefined =>
  rates.find(({ isDefault, isActive }) => isDefault && isActive);
