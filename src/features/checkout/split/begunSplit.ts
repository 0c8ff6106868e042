import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { keepSale, noteSale } from '@/domain/sales/checkout/sale-record/noteSale';
import { useSentCarts } from '@/domain/sales/checkout/sale-record/sentCarts';
import type { SentCarts } from '@/domain/sales/checkout/sale-record/types';
import type { SplitLine } from '@/domain/sales/payments/types';

const saleIn = ({ carts }: SentCarts, wanted: string | null) =>
  carts.find(({ cartId }) => cartId === wanted);

/**
 * The parts of a split payment that has sent some of the cart's money, if there is one. Whoever comes
 * back to it, also after a restart, must not charge that again.
 */
export function useBegunSplit(): readonly SplitLine[] | null {
  const cartId = useActiveOrderStore((cart) => cart.committedOfflineId);
  const parts = useSentCarts((sent) => saleIn(sent, cartId)?.parts);
  return parts?.some(({ sent, earlier }) => sent ?? earlier) ? parts : null;
}

/** Shares out anew what of it is still to be paid. */
export function changeBegunSplit(parts: readonly SplitLine[]) {
  const { committedOfflineId } = useActiveOrderStore.getState();
  const sale = saleIn(useSentCarts.getState(), committedOfflineId);
  if (!sale) return;
  noteSale(sale, 'sharedOut', parts);
  keepSale(sale);
}
