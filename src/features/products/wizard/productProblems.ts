import { priceRequired } from '@/domain/catalog/products/sellModes';
import { validateInitialQuantity } from '../initial-stock/initialQuantity';
import { hasDirectPrice, type ProductFields, typedNumber } from './productFields';

const OLDEST = 120;
const HIGHEST_DEPOSIT = 1_000_000;

/** What keeps a product from being saved, and where its form has to say so. */
export type Problem = { about: 'name' | 'type' | 'price' | 'stock' | 'rules'; text: string };

/** The steps with the fields that say themselves what is wrong with them. */
const FIELD_STEPS = { name: 0, stock: 1, type: null, price: null, rules: null } as const;

/** A problem that no field on the screen shows. */
export const noticeOf = (problem: Problem | null, step: number) =>
  problem && FIELD_STEPS[problem.about] !== step ? problem : null;

export const nameProblem = ({ name }: ProductFields): Problem | null =>
  name.trim() ? null : { about: 'name', text: 'Ingresá el nombre del producto para continuar.' };

/** `units` is the first stock as typed; null for a product that isn't counted in units. */
export function pricingProblem(fields: ProductFields, units: string | null): Problem | null {
  if (!fields.productType) {
    return { about: 'type', text: 'Elige un tipo de producto para continuar.' };
  }
  if (hasDirectPrice(fields) && !fields.sellMode) {
    return { about: 'type', text: 'Elige cómo se cobra este producto para continuar.' };
  }
  if (units === null) return missingPriceProblem(fields);
  const quantity = validateInitialQuantity(units);
  if (quantity) return { about: 'stock', text: quantity };
  if (typedNumber(fields.price) > 0) return null;
  return { about: 'stock', text: 'Agregá un precio de venta antes de registrar unidades.' };
}

/** Only who writes 0 gives something away: left empty, the price would be $0 by accident. */
function missingPriceProblem(fields: ProductFields): Problem | null {
  const needsPrice = hasDirectPrice(fields)
    ? priceRequired(fields.sellMode ?? 'UNIT')
    : fields.productType === 'BUNDLE';
  return needsPrice && fields.price === ''
    ? { about: 'price', text: 'Ingresá un precio. Si no se cobra, escribí 0.' }
    : null;
}

/** What was stored without a price can still be changed otherwise. A combo has its price on its own page. */
export const changedPriceProblem = (fields: ProductFields, changes: Partial<ProductFields>) =>
  hasDirectPrice(fields) && ('price' in changes || 'productType' in changes)
    ? missingPriceProblem(fields)
    : null;

export function rulesProblem({ ageRestriction, depositAmount }: ProductFields): Problem | null {
  if (typedNumber(ageRestriction) > OLDEST) {
    return { about: 'rules', text: 'Edad inválida (0–120).' };
  }
  if (typedNumber(depositAmount) > HIGHEST_DEPOSIT) {
    return { about: 'rules', text: 'Depósito inválido.' };
  }
  return null;
}
