/*
 * Turns a product's block and its remaining count into the words and levels that the terminal
 * shows and speaks. In the spoken label a block comes before the count, and leaves out price and
 * stock. Without one, the label joins the name, the price if there is one, and what is left if a
 * count is known.
 */
import { formatCLP } from '@/core/money/money';
import { formatQuantity } from '@/core/text/quantity';
import type { PosBlock } from '@/domain/catalog/availability/posBlock';
import type { VariantAvailability } from '@/domain/catalog/availability/variantAvailability';
import type { Product } from '@/domain/catalog/products/types';

const LOW_STOCK_THRESHOLD = 5;

type Stock = Pick<VariantAvailability, 'remaining' | 'limitingItemName'>;

export const isSoldOut = (block: PosBlock | null) => block === 'eighty-six' || block === 'sold-out';

export const blockText = (block: PosBlock) => (isSoldOut(block) ? 'Agotado' : 'Solo online');

export function stockLevel(remaining: number): 'out' | 'low' | 'ok' {
  // stockLabel and spokenLabel test for the same limit on their own, so all three have to change
  // together.
  if (remaining <= 0) return 'out';
  return remaining <= LOW_STOCK_THRESHOLD ? 'low' : 'ok';
}

export const stockLabel = (remaining: number) =>
  remaining <= 0 ? 'Agotado' : `Quedan ${formatQuantity(remaining)}`;

type Priced = Pick<Product, 'name' | 'productType' | 'defaultPrice' | 'sellBy' | 'measureUnit'>;

/** What a screen reader says for a product. */
export function spokenLabel(product: Priced, block: PosBlock | null, stock?: Stock) {
  const { name } = product;
  if (block === 'online-only') return `${name}, solo online`;
  if (block) return `${name}, agotado en esta sucursal`;
  // Drops a null price, so that a product with variants is read by its name without a trailing
  // comma.
  const priced = [name, spokenPrice(product)].filter(Boolean).join(', ');
  if (!stock || stock.remaining === null) return priced;
  const { remaining, limitingItemName } = stock;
  return remaining <= 0
    ? `${name}, agotado. Falta ${limitingItemName}`
    : `${priced}, quedan ${formatQuantity(remaining)}`;
}

function spokenPrice({ productType, defaultPrice, sellBy, measureUnit }: Priced) {
  if (productType === 'VARIANTED' || defaultPrice == null) return null;
  const price = formatCLP(defaultPrice);
  return sellBy === 'WEIGHT' && measureUnit ? `${price} por ${measureUnit}` : price;
}
