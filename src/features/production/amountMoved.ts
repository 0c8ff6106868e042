import type Decimal from 'decimal.js';
import { toDecimal } from '@/core/money/money';
import type { ProductionRecipeLine } from './types';

/** Nobody weighs less. */
const DECIMALS = 3;

/** What so many batches take of an ingredient, with what is lost of it, or yield. In the item's own unit. */
export const amountMoved = (
  { quantity, wasteFactor = 0 }: Pick<ProductionRecipeLine, 'quantity' | 'wasteFactor'>,
  batches: number,
): Decimal =>
  toDecimal(quantity)
    .times(batches)
    .div(1 - wasteFactor)
    .toDecimalPlaces(DECIMALS);
