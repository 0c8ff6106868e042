import { formatCLP } from '@/core/money/money';
import { addToast } from '@/core/notices/addToast';
import { accountName } from '../../cart/accountName';
import { cartDiscountAmount, cartSubtotal } from '../../cart/cartTotals';
import type { ActiveOrder } from '../../cart/types';
import { noteSale } from '../sale-record/noteSale';
import type { SaleProgress } from '../sale-record/types';
import { warnOfSentLines } from './warnOfSentLines';

/* What people hear of a cart whose dishes are on an account that others have, too. */

const accountOf = ({ cartId, orderId, accountAt, createdWith }: SaleProgress) => ({
  attachedOrder: { id: orderId ?? cartId, orderNumber: null },
  tableLabel: (accountAt ?? createdWith)?.tableLabel ?? null,
});

/** The account that a cart was sent for, as people call it. */
export const joinedAccountName = (sale: SaleProgress) => accountName(accountOf(sale));

/** Some of a cart may have reached its account, and left the cart without anybody having heard of that. */
export const warnOfJoined = (sale: SaleProgress) => warnOfSentLines(accountOf(sale));

/** Only for `joinsOpenOrders`. For whoever has emptied the cart, and may think that nobody gets it. */
export const tellThatThere = (sale: SaleProgress) =>
  addToast({
    title: `El pedido sigue en ${joinedAccountName(sale)}`,
    description: 'Ya estaba ahí cuando vaciaste el carrito, y va a la cocina.',
    color: 'warning',
    timeout: 0,
  });

/**
 * Only for `joinsOpenOrders`: the account has the dishes. People hear that only their discount is missing there, and
 * see to it.
 */
export function leaveOutDiscount(
  sale: SaleProgress,
  { discount, items }: Pick<ActiveOrder, 'discount' | 'items'>,
) {
  noteSale(sale, 'discountLeftOut');
  const amount = formatCLP(cartDiscountAmount(discount, cartSubtotal(items)));
  addToast({
    title: `Falta el descuento de ${amount} en ${joinedAccountName(sale)}`,
    description:
      'El pedido ya está ahí y va a la cocina. Dale el descuento a uno de sus productos en Pedidos, o pedíselo a un encargado.',
    color: 'warning',
    timeout: 0,
  });
}
