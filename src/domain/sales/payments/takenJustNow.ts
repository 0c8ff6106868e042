import { steadyNow } from '@/core/dates/deviceClock';
import { serviceNow } from '@/core/dates/serviceClock';
import { toDecimal } from '@/core/money/money';
import type { ServerAmount } from '@/domain/orders/types';
import type { PaymentDetails } from './tender/paymentDetails';
import type { CreatePaymentDto } from './types';

type Taken = Pick<CreatePaymentDto, 'paymentMethodId' | 'amount' | 'tip' | 'amountTendered'> &
  PaymentDetails;
type TakenPayment = Taken & { createdAt: string };
type OfOrder = { at: number; payments: ReadonlyMap<string, TakenPayment> };

/** Later on, some of it may have gone back. */
const JUST_NOW_MS = 60_000;

const byOrder = new Map<string, OfOrder>();

const ofOrder = (orderId: string) => {
  const known = byOrder.get(orderId);
  return known && steadyNow() - known.at < JUST_NOW_MS ? known.payments : null;
};

/** `key`: the same payment may be sent twice. */
export function noteTaken(orderId: string, key: string, payment: Taken) {
  for (const id of byOrder.keys()) if (!ofOrder(id)) byOrder.delete(id);
  const createdAt = new Date(serviceNow()).toISOString();
  const payments = new Map(ofOrder(orderId)).set(key, { ...payment, createdAt });
  byOrder.set(orderId, { at: steadyNow(), payments });
}

/** The payments of an order that this device has just taken all by itself, or else null. */
export function takenJustNow(orderId: string, paid: ServerAmount): readonly TakenPayment[] | null {
  const payments = [...(ofOrder(orderId)?.values() ?? [])];
  const sum = payments.reduce((all, { amount }) => all.plus(amount), toDecimal(0));
  return payments.length > 0 && sum.equals(paid) ? payments : null;
}

/** Some of its money may have gone back, and only the service can tell of that. */
export const forgetTaken = (orderId: string) => byOrder.delete(orderId);
