/** One of the business's IVA rates. */
export type TaxRate = {
  id: string;
  name: string;
  /** 0 to 100 with up to two decimals; the server may send a text. */
  percentage: number | string;
  /** Applied to every product without a rate of its own. */
  isDefault: boolean;
  /** Products of an inactive rate fall back to the default one. */
  isActive: boolean;
};

export type TaxRateInput = Omit<TaxRate, 'id' | 'percentage'> & { percentage: number };
