import { toDecimal } from '@/core/money/money';
import { derivePaymentOfflineId } from '@/core/offline-ids/offlineIds';
import { balanceDue } from '@/domain/orders/orderActions';
import type { CreatePosOrderDto, PosOrder } from '@/domain/orders/types';
import { unitsOf } from '../../cart/linesLeft';
import { isBegunHere } from '../../payments/isBegunHere';
import type { OrderPayment, QueuedPayment } from '../../payments/types';
import { refusalOf } from '../../requests/refusal';
import { findPayment, type SendRequest, sumPaidElsewhere } from '../../requests/serverRecords';
import type { QueuedSale } from '../storage/queuedSale';
import { ofAmount } from './keepShownTotal';
import { bookedAgainAs, soldAgain } from './soldAgain';

/**
 * While a payment waited, a colleague may have charged a part of its order, or taken a dish off it. The order
 * gets what it still asks for. What is too much never goes there: people give it back, or keep it in the till.
 *
 * Where all of it is due, the service counts another payment that was begun here, and was never made.
 */
export async function splitExcess(
  request: SendRequest,
  orderPath: string,
  { sale, payment }: { sale: QueuedSale; payment: QueuedPayment },
  refusal: unknown,
): Promise<Partial<QueuedSale>> {
  if (refusalOf(refusal).conflict !== 'POS_PAYMENT_OVERPAY') throw refusal;
  const order = (await request(orderPath, 'GET')) as PosOrder;
  const due = balanceDue(order.total, order.amountPaid);
  const path = `${orderPath}/payments`;
  if (sale.order && isOnlyOf(sale, order)) {
    const { items } = (await request(path, 'GET')) as { items: OrderPayment[] };
    const sent = { orderId: order.id, cartId: sale.order.offlineId };
    const earlier = payment.insteadOf && (await findPayment(request, path, payment.insteadOf));
    const isOwn = (one: OrderPayment) => one.id === earlier?.id || isBegunHere(one, sent, []);
    if (items.some((one) => one.status === 'PENDING' && isOwn(one))) {
      return inItsPlace(sale, sale.order, order);
    }
  }
  if (!(due >= 1 && due < payment.amount)) throw refusal;
  const [, ...others] = sale.payments;
  const offlineId = derivePaymentOfflineId(payment.offlineId, `due ${due}`);
  // There are no coins below one peso.
  if (payment.amount - due < 1) {
    return { payments: [{ ...ofAmount(payment, due), offlineId }, ...others] };
  }
  const paidElsewhere = await sumPaidElsewhere(request, path);
  // What was handed over is more than either part.
  const { amountTendered, ...known } = payment;
  const { tip, insteadOf, ...excess } = known;
  return {
    payments: [
      { ...known, amount: due, offlineId },
      {
        ...excess,
        amount: toDecimal(payment.amount).minus(due).toNumber(),
        offlineId: derivePaymentOfflineId(payment.offlineId, `excess ${due}`),
        paidElsewhere,
      },
      ...others,
    ],
  };
}

/** What a colleague has added is theirs to charge, and never goes with this sale. Nobody has paid for any of it yet. */
function isOnlyOf({ order: sold, isJoined, payments }: QueuedSale, order: PosOrder): boolean {
  const sum = payments.reduce((all, { amount }) => all.plus(amount), toDecimal(0));
  return (
    !isJoined &&
    !Number(order.amountPaid) &&
    unitsOf(order.items) === unitsOf(sold?.items ?? []) &&
    // There are no coins below one peso.
    sum.minus(Number(order.total)).abs().lessThan(1)
  );
}

/**
 * Another order takes the place of the one that nobody has paid, with what was taken off that. Its dishes may not be
 * cooked yet.
 */
function inItsPlace(
  sale: QueuedSale,
  sold: CreatePosOrderDto,
  { discountTotal }: PosOrder,
): Partial<QueuedSale> {
  const { replaced, total, payments } = soldAgain(sale);
  const again = bookedAgainAs(sold.offlineId);
  const value = Number(discountTotal);
  const offlineId = derivePaymentOfflineId(again, 'adj');
  return {
    order: { ...sold, offlineId: again },
    orderId: undefined,
    replaced,
    plainMethodId: undefined,
    nameBefore: undefined,
    adjustments: value > 0 ? [{ type: 'DISCOUNT', mode: 'FIXED', value, offlineId }] : [],
    total,
    payments,
  };
}
