/*
 * Builds cart lines for products sold by weight or at a price typed in, both on top of the same
 * plain line with quantity 1.
 */
import type Decimal from 'decimal.js';
import { toDecimal } from '@/core/money/money';
import type { Product } from '@/domain/catalog/products/types';
import { computeLinePrice } from '@/domain/orders/linePrice';
import type { NewLine } from '@/domain/sales/cart/cartLines';

/** Its price is that of the whole weight: a second unit is another portion of the same weight. */
export function weighedLine(product: Product, weight: number, notes: string): NewLine {
  // Rounded before pricing, so that price and stored weight agree: 0.7504 is both charged and kept
  // as 0.75.
  const measureQuantity = toDecimal(weight).toDecimalPlaces(3).toNumber();
  const price = computeLinePrice(product.defaultPrice, [], measureQuantity);
  return {
    ...simpleLine(product, price, notes),
    measureQuantity,
    ...(product.measureUnit && { measureUnit: product.measureUnit }),
  };
}

export const openPriceLine = (product: Product, amount: number, notes: string): NewLine => ({
  ...simpleLine(product, toDecimal(amount), notes),
  isOpenPrice: true,
});

/**
 * The price becomes text with two decimals, so 1500 turns into '1500.00'. Notes of nothing but
 * spaces become null.
 */
const simpleLine = (product: Product, price: Decimal, notes: string): NewLine => ({
  productId: product.id,
  variantId: null,
  name: product.name,
  quantity: 1,
  unitPrice: price.toFixed(2),
  depositAmount: product.depositAmount,
  options: [],
  notes: notes.trim() || null,
  modifierFreeQuota: {},
});
