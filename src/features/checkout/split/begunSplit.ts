import { useEffect, useEffectEvent } from 'react';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { knownSale } from '@/domain/sales/checkout/sale-record/currentSale';
import { keepSale, noteSale } from '@/domain/sales/checkout/sale-record/noteSale';
import { useSentCarts } from '@/domain/sales/checkout/sale-record/sentCarts';
import type { EnteredTender } from '@/domain/sales/payments/tender/useTender';
import type { SplitLine } from '@/domain/sales/payments/types';

/**
 * The parts of a split payment that has sent some of the cart's money, if there is one. Whoever comes
 * back to it, also after a restart, must not charge that again.
 */
export function useBegunSplit(): readonly SplitLine[] | null {
  const cartId = useActiveOrderStore((cart) => cart.committedOfflineId);
  const parts = useSentCarts(({ carts }) => carts.find((one) => one.cartId === cartId)?.parts);
  return parts?.some(isBegun) ? parts : null;
}

const isBegun = ({ sent, earlier }: SplitLine) => (sent ?? earlier) !== undefined;

/** For a press that tries again: some parts may be paid by now. */
export function linesByNow(entered: readonly SplitLine[]): readonly SplitLine[] {
  const parts = knownSale()?.parts;
  return parts?.some(isBegun) ? parts : entered.map(withoutFate);
}

/** What has become of a part is known with the sale, and ends with it. */
export const withoutFate = ({
  sent: _sent,
  isPaid: _isPaid,
  earlier: _earlier,
  ...line
}: SplitLine): SplitLine => line;

/** Shares out anew what of it is still to be paid. */
export function changeBegunSplit(parts: readonly SplitLine[]) {
  const sale = knownSale();
  if (!sale) return;
  noteSale(sale, 'sharedOut', parts, sale.sharedTip);
  keepSale(sale);
}

/** A sheet opens without a tip, but people have agreed to theirs before the first of them paid. */
export function useBegunTip(
  isBegun: boolean,
  { tip, setTip }: Pick<EnteredTender, 'tip' | 'setTip'>,
) {
  const enterAgain = useEffectEvent(() => {
    const agreed = isBegun ? (knownSale()?.sharedTip ?? 0) : 0;
    if (tip === 0 && agreed > 0) setTip(agreed);
  });
  useEffect(() => enterAgain(), []);
}
