import { useShallow } from 'zustand/react/shallow';
import { formatCLP } from '@/core/money/money';
import { useActiveOrderStore } from '../../cart/activeOrderStore';
import type { ActiveOrder } from '../../cart/types';
import { paidParts } from '../../payments/paidParts';
import { salesOfCart } from '../sale-record/currentSale';
import { useSentCarts } from '../sale-record/sentCarts';
import type { SaleProgress, SentCarts } from '../sale-record/types';
import { isUnanswered } from './unansweredCharge';

/** What customers have given, or may have given, for something in the cart that isn't sold yet. */
type MoneyOnCart = Pick<SaleProgress, 'waiterId'> & {
  /** 0 where the device can't tell. */
  paid: number;
  /** All of it may be paid: nobody has answered. */
  isUnanswered: boolean;
  /** The cart has changed since, and would be another order. */
  isBeforeChange: boolean;
};

const isPartPaid = ({ isPaid, isPartPaid, parts }: SaleProgress) =>
  !isPaid && (isPartPaid || parts.some((part) => part.isPaid));

const isPartUnanswered = ({ isPaid, parts }: SaleProgress) =>
  !isPaid && parts.some((part) => part.sent && !part.isPaid);

type Cart = Pick<ActiveOrder, 'items' | 'tenantId' | 'committedOfflineId'>;

export function moneyOnCart(cart: Cart, sent: SentCarts): MoneyOnCart | null {
  const sale = salesOfCart(cart, sent).find(
    (one) => isPartPaid(one) || isUnanswered(one) || isPartUnanswered(one),
  );
  if (!sale) return null;
  return {
    waiterId: sale.waiterId,
    paid: paidParts(sale.parts),
    isUnanswered: !isPartPaid(sale),
    isBeforeChange: sale.cartId !== cart.committedOfflineId,
  };
}

/** For whoever goes on with a cart, which need not be the person who took the money. */
export function useMoneyOnCart(): MoneyOnCart | null {
  const cart = useActiveOrderStore(
    useShallow(({ items, tenantId, committedOfflineId }) => ({
      items,
      tenantId,
      committedOfflineId,
    })),
  );
  return useSentCarts(useShallow((sent) => moneyOnCart(cart, sent)));
}

export function moneyOnCartText({ paid, isUnanswered }: MoneyOnCart): string {
  if (isUnanswered) return 'Ya hubo un cobro, y quedó sin respuesta';
  return `${paid > 0 ? `Ya se pagaron ${formatCLP(paid)}` : 'Ya se pagó una parte'} de esta venta`;
}
