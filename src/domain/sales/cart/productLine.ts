import { toDecimal } from '@/core/money/money';
import { ownTaxRate } from '@/domain/branches/tax-rates/taxRateQueries';
import type { MeasureUnit, Product } from '@/domain/catalog/products/types';
import { type DishWishes, wishesOf } from '@/domain/orders/dishWishes';
import { computeLinePrice } from '@/domain/orders/linePrice';
import type { ServerAmount } from '@/domain/orders/types';
import type { NewLine } from './cartLines';
import { weighedPrice } from './weighedPrices';

/** What a line takes over from its product. */
export type ProductOfLine = Pick<Product, 'id' | 'name' | 'depositAmount' | 'taxRateId'>;

/** What was chosen of it. All but the price may be left out: that is one plain unit. */
export type ProductChoices = Pick<NewLine, 'unitPrice'> &
  Partial<Omit<NewLine, 'productId' | 'variantId' | 'name' | 'depositAmount' | 'taxRate'>> & {
    /** Its name is null where there is no other to tell it from. */
    variant?: { id: string; name: string | null };
  };

/** The one place where a product becomes a line of the cart. */
export const productLine = (
  { id, name, depositAmount, taxRateId }: ProductOfLine,
  { variant, ...chosen }: ProductChoices,
): NewLine => ({
  productId: id,
  variantId: variant?.id ?? null,
  name: variant?.name ? `${name} (${variant.name})` : name,
  depositAmount,
  taxRate: ownTaxRate(taxRateId),
  quantity: 1,
  options: [],
  modifierFreeQuota: {},
  ...chosen,
  ...wishesOf(chosen),
});

/** Its price is that of the whole weight: a second unit is another portion of the same weight. */
export function weighed(
  price: ServerAmount | null | undefined,
  weight: number,
  measureUnit: MeasureUnit | null | undefined,
) {
  const measureQuantity = toDecimal(weight).toDecimalPlaces(3).toNumber();
  return {
    unitPrice: weighedPrice(computeLinePrice(price, [], measureQuantity)),
    measureQuantity,
    ...(measureUnit && { measureUnit }),
  };
}

export const atTypedPrice = (amount: number) => ({
  unitPrice: toDecimal(amount).toFixed(2),
  isOpenPrice: true,
});

export const weighedLine = (
  product: Product,
  weight: number,
  wishes?: Partial<DishWishes>,
): NewLine =>
  productLine(product, {
    ...weighed(product.defaultPrice, weight, product.measureUnit),
    ...wishes,
  });

export const openPriceLine = (
  product: Product,
  amount: number,
  wishes?: Partial<DishWishes>,
): NewLine => productLine(product, { ...atTypedPrice(amount), ...wishes });
