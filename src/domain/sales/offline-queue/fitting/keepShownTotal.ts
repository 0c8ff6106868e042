import type Decimal from 'decimal.js';
import { formatCLP, toDecimal } from '@/core/money/money';
import { addToast } from '@/core/notices/addToast';
import { derivePaymentOfflineId } from '@/core/offline-ids/offlineIds';
import { balanceDue, isClosed } from '@/domain/orders/orderActions';
import { orderLabel } from '@/domain/orders/orderLabels';
import type { PosOrder } from '@/domain/orders/types';
import { reconcileSplitLines } from '../../payments/splitLines';
import type { QueuedPayment } from '../../payments/types';
import { hasOnlyDishes } from '../../requests/hasDishes';
import { refusalOf } from '../../requests/refusal';
import type { SendRequest } from '../../requests/serverRecords';
import type { QueuedAdjustment, QueuedSale } from '../storage/queuedSale';
import { type PriceChange, priceChangeText } from '../why-it-waits/priceChange';
import { SaleWaits } from '../why-it-waits/SaleWaits';

/**
 * While a sale waited, its dishes may have got other prices. The customer has agreed to what was on the
 * screen, and that money is in the drawer: so the order is brought to it, and says why. Where the server
 * doesn't allow that, the payments fit what is owed, and people hear of the difference.
 */
export async function keepShownTotal(
  request: SendRequest,
  { id, order: sold, payments }: QueuedSale,
  { orderId, total }: { orderId: string; total: number },
): Promise<Partial<QueuedSale>> {
  const order = (await request(`pos-orders/${orderId}`, 'GET')) as PosOrder;
  const excess = toDecimal(Number(order.total)).minus(total);
  // With other dishes it is somebody else's account, too.
  const isAsSold = !isClosed(order.status) && hasOnlyDishes(order, sold?.items ?? []);
  if (!isAsSold || !excess.abs().greaterThan(0)) return { total: undefined };
  // Only for `ordersHaveCentavos`: no coin is worth less than a peso, and a single centavo keeps an order open.
  if (excess.abs().lessThan(1)) {
    return { total: undefined, payments: withCentavos(payments, excess) };
  }

  const prices = `Cobrada sin conexión en ${formatCLP(total)}; con los precios de ahora, ${formatCLP(order.total)}`;
  const adjustment: QueuedAdjustment = {
    type: excess.isPositive() ? 'DISCOUNT' : 'SURCHARGE',
    mode: 'FIXED',
    value: excess.abs().toNumber(),
    reason: prices,
    // Sold again, it is another order's.
    offlineId: derivePaymentOfflineId(sold?.offlineId ?? id, 'price'),
  };
  try {
    await request(`pos-orders/${orderId}/adjustments`, 'POST', adjustment);
    return { total: undefined };
  } catch (error) {
    const { isUnjudged, isRepeated, code } = refusalOf(error);
    if (isRepeated) return { total: undefined };
    if (code === 'APPROVAL_REQUIRED') throw otherPrices({ paid: total, now: Number(order.total) });
    if (isUnjudged) throw error;
  }
  addToast({
    title: `${orderLabel(order)}: ${excess.isPositive() ? 'faltan' : 'sobran'} ${formatCLP(excess.abs())}`,
    description: `${prices}. Revisalo con un encargado.`,
    color: 'warning',
    timeout: 0,
  });
  const due = balanceDue(order.total, order.amountPaid);
  return {
    total: undefined,
    payments: excess.isPositive() ? payments : reconcileSplitLines(payments, due),
  };
}

function withCentavos(payments: readonly QueuedPayment[], excess: Decimal): QueuedPayment[] {
  const sum = payments.reduce((all, { amount }) => all.plus(amount), excess);
  return reconcileSplitLines(payments, sum.toNumber()).map((payment) =>
    ofAmount(payment, payment.amount),
  );
}

/** The service refuses cash received that is less than its payment. */
export function ofAmount(payment: QueuedPayment, amount: number): QueuedPayment {
  const { amountTendered = 0, tip = 0, ...known } = payment;
  const isEnough = toDecimal(amount).plus(tip).lessThanOrEqualTo(amountTendered);
  return { ...known, amount, ...(tip > 0 && { tip }), ...(isEnough && { amountTendered }) };
}

const otherPrices = (change: PriceChange) =>
  new SaleWaits(priceChangeText(change), 'discount', { priceChange: change });
