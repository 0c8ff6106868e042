/** In percent. */
export const TARGET_MARGINS = [50, 60, 65, 70, 75] as const;

const PRICE_STEP = 10;

export const isMarginHealthy = (marginAmount: number) => marginAmount >= 0;

/** The lowest price, in whole steps, that leaves the margin over the cost. Null when there is none. */
export function suggestedPriceForMargin(cost: number, marginPercent: number): number | null {
  if (!(cost > 0 && marginPercent >= 0 && marginPercent < 100)) return null;
  const price = cost / (1 - marginPercent / 100);
  return Math.ceil(price / PRICE_STEP) * PRICE_STEP;
}

/** Not rounded. */
export function marginPctAtPrice(price: number, cost: number): number | null {
  if (!(price > 0) || !Number.isFinite(cost)) return null;
  return ((price - cost) / price) * 100;
}
