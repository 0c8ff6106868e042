import { useState } from 'react';
import { toDecimal } from '@/core/money/money';
import type { Product } from '@/domain/catalog/products/types';
import type { ServerAmount } from '@/domain/orders/types';
import { atTypedPrice, weighed } from '@/domain/sales/cart/productLine';
import type { LineEditSeed } from '../types';
import { readOpenPrice } from './readOpenPrice';
import { readWeight } from './readWeight';
import { usePriceApproval } from './usePriceApproval';

/** A product, or the variant of it that was chosen. */
type Sold = Pick<Product, 'sellBy' | 'measureUnit'> & { price: ServerAmount | null };

/** The weight, or the price of the moment, that has to be typed for some products before their options are charged. */
export function useTypedAmount({ price, sellBy, measureUnit }: Sold, editing?: LineEditSeed) {
  const priceBefore = editing?.isOpenPrice ? toDecimal(editing.unitPrice ?? 0) : undefined;
  const [weightText, setWeightText] = useState(String(editing?.measureQuantity ?? ''));
  const [priceText, setPriceText] = useState(priceBefore?.toFixed(0) ?? '');
  const amount = sellBy === 'OPEN' ? readOpenPrice(priceText) : null;
  const approval = usePriceApproval(amount, priceBefore?.toNumber());

  /** What a line takes over of it. Null until all of it is typed. */
  function readTyped() {
    if (sellBy === 'OPEN') return amount === null ? null : atTypedPrice(amount);
    if (sellBy !== 'WEIGHT') return { unitPrice: String(price ?? '') };
    const weight = readWeight(weightText);
    return weight === null ? null : weighed(price, weight, measureUnit);
  }

  const isWeighed = sellBy === 'WEIGHT';
  return {
    price,
    sellBy,
    measureUnit,
    text: isWeighed ? weightText : priceText,
    setText: isWeighed ? setWeightText : setPriceText,
    priced: readTyped(),
    approval,
  };
}

export type TypedAmount = ReturnType<typeof useTypedAmount>;
