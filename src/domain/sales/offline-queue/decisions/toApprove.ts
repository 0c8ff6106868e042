/*
 * Words what a manager has to agree to, chosen by the sale's obstacle: the prices typed by hand,
 * the gap between what was paid and what it costs now, or the discount and its base. Any other
 * obstacle gives undefined.
 */
import { formatCLP, toDecimal } from '@/core/money/money';
import { discountText, priceText } from '../../approvals/approvedTexts';
import { cartDiscountAmount } from '../../cart/cartTotals';
import type { QueuedSale } from '../storage/queuedSale';
import { costOf } from '../why-it-waits/unpaidOrder';

/** What a manager agrees to, where a sale waits for one. */
export function toApprove(sale: QueuedSale): string | undefined {
  const { obstacle, order, shown, adjustments, priceChange } = sale;
  if (obstacle === 'price') {
    // `place` counts all lines, also the skipped ones, so each price finds its own name.
    const typed = (order?.items ?? []).flatMap(({ openPrice }, place) =>
      openPrice === undefined ? [] : priceText(shown?.lines[place]?.name ?? 'Producto', openPrice),
    );
    return typed.join(' · ');
  }
  if (obstacle !== 'discount') return undefined;
  if (priceChange) {
    const { paid, now } = priceChange;
    return `${formatCLP(toDecimal(now).minus(paid).abs())} de diferencia`;
  }
  const discount = adjustments.find(({ type }) => type === 'DISCOUNT');
  // Without the adjustments, so that the base is the sum before the discount.
  const base = costOf({ ...sale, adjustments: [] });
  return discount && discountText({ amount: cartDiscountAmount(discount, toDecimal(base)), base });
}
