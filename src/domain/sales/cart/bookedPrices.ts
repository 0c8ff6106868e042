import { draftItemPrice } from '@/domain/orders/linePrice';
import type { DraftItem, PosOrder, PosOrderItem } from '@/domain/orders/types';

type Correction = Pick<DraftItem, 'localId' | 'name' | 'unitPrice' | 'options'> & {
  /** Only the centavos of what was weighed, which nobody pays. */
  isRounding: boolean;
};

/**
 * The lines that the server has booked at other prices than the cart's, with those prices. `items` are
 * the lines of the order that the cart was sent as.
 */
export function bookedPrices(
  lines: readonly DraftItem[],
  { items = [] }: Pick<PosOrder, 'items'>,
): Correction[] {
  // The cart has joined an account with lines of its own, so that they can't be compared one by one.
  if (items.length !== lines.length) return [];
  return lines.flatMap((line, index) => {
    const item = items[index];
    if (!item || isBookedAt(line, item)) return [];
    const booked = {
      ...line,
      unitPrice: String(item.unitPrice),
      options: line.options.map((option) => ({ ...option, priceDelta: priceOf(option, item) })),
    };
    // If the line still differs, something else than these prices has changed.
    if (!isBookedAt(booked, item)) return [];
    const difference = draftItemPrice(line).minus(item.lineTotal).abs();
    return [{ ...booked, isRounding: difference.lessThan(line.quantity) }];
  });
}

const isBookedAt = (line: DraftItem, { productId, lineTotal }: PosOrderItem) =>
  line.productId === productId && draftItemPrice(line).equals(lineTotal);

function priceOf(
  { optionId, priceDelta }: DraftItem['options'][number],
  { options = [] }: PosOrderItem,
) {
  const option = options.find(({ modifierOptionId }) => modifierOptionId === optionId);
  return option && !option.isRemoval ? String(option.unitPrice) : priceDelta;
}
