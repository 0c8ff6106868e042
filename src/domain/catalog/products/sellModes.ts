import type { MeasureUnit, ProductType, SellBy } from './types';

/** What is sold by weight or measure has its price per one of these. */
export const MEASURE_UNITS = ['kg', 'g', 'L'] as const satisfies readonly MeasureUnit[];

/** Simple products and services have their price and sell mode on their first variant. */
export const typeHasDirectPrice = (type: ProductType) => type === 'SIMPLE' || type === 'SERVICE';

/** Only what is sold by weight keeps a unit. */
export const resolveSellFields = (sellBy: SellBy, measureUnit: MeasureUnit) => ({
  sellBy,
  measureUnit: sellBy === 'WEIGHT' ? measureUnit : null,
});

export function priceFieldLabel(sellBy: SellBy, measureUnit: MeasureUnit) {
  if (sellBy === 'WEIGHT') return `Precio por ${measureUnit}`;
  return sellBy === 'OPEN' ? 'Precio sugerido' : 'Precio';
}

/** An open price is only a suggestion. */
export const priceRequired = (sellBy: SellBy) => sellBy !== 'OPEN';
