import { toDecimal } from '@/core/money/money';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { buildOfflinePrintOrder } from '@/domain/orders/buildOfflinePrintOrder';
import type { PrintedOrder } from '@/domain/orders/printedOrder';
import { useActiveOrderStore } from '../../cart/activeOrderStore';
import { cartDeposits, cartTaxes, taxModeOfBranch } from '../../cart/cartTotals';
import { detailsOf, type PaymentDetails } from '../../payments/tender/paymentDetails';
import type { CreatePaymentDto } from '../../payments/types';
import type { SaleProgress } from '../sale-record/types';

type Cart = ReturnType<typeof useActiveOrderStore.getState>;

/** The cart as tickets show it, taken before it is cleared. */
export function printedCart(cart: Cart, payable?: number) {
  const subtotal = cart.subtotal();
  const discountTotal = cart.discountAmount(subtotal);
  const total =
    payable === undefined ? cart.grandTotal(subtotal, discountTotal) : toDecimal(payable);
  const depositTotal = cartDeposits(cart.items);
  const { tableId } = cart.place;
  const totals = { subtotal, discountTotal, depositTotal, total };
  const order = buildOfflinePrintOrder({ ...cart, ...totals, tableId });
  const user = useCurrentUserStore.getState();
  const taxMode = taxModeOfBranch(user);
  if (taxMode === 'INCLUSIVE') return order;
  const { tax } = cartTaxes(cart.items, subtotal, { taxRate: user.taxRate, taxMode });
  return { ...order, taxTotal: tax.toFixed(2), taxModeSnapshot: taxMode };
}

/** A sale that ends without a network, for its papers. */
export type SoldOffline = { order: PrintedOrder; tableLabel: string | null };

type Payment = PaymentDetails & Pick<CreatePaymentDto, 'paymentMethodId' | 'amount' | 'tip'>;

/** The device keeps what papers are made of, and must not hold the code of a gift card. */
function printedPayment(payment: Payment): Payment {
  const { paymentMethodId, amount, tip } = payment;
  return { paymentMethodId, amount, tip, ...detailsOf(payment) };
}

export function soldOffline(
  sale: SaleProgress,
  total: number,
  how?: { payments: readonly Payment[]; change: number },
): SoldOffline {
  const cart = useActiveOrderStore.getState();
  const order = printedCart(cart, total);
  // The kitchen needn't wait for the payment of an order that the server has.
  const id = sale.orderId ?? order.id;
  const paid = how && { ...how, payments: how.payments.map(printedPayment) };
  return { order: { ...order, id, paid }, tableLabel: cart.place.tableLabel };
}
