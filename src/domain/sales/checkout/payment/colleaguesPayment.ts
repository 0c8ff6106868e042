import { steadyNow } from '@/core/dates/deviceClock';
import { offlineIdOf } from '../../payments/ownPayments';
import type { CreatePaymentDto, OrderPayment } from '../../payments/types';
import { SaleProblem } from '../../SaleProblem';
import type { AccountSale } from '../sale-record/types';

/** Longer than a charge lasts, also while the service is slow. */
const CHARGE_LASTS_MS = 20_000;

/** When this device has first met what others had begun since it opened an account, by the payment's id. */
const metAt = new Map<string, number>();

/** Two devices charge the same guests. Completed from here, one payment would count for the money of both. */
export class ColleagueCharges extends SaleProblem {
  constructor() {
    super(
      'Otra persona está cobrando esta cuenta ahora: no recibas otro pago. Si ya te pagaron, tené ese dinero aparte y volvé a cobrar en 20 segundos: vas a saber si hay que devolverlo.',
    );
  }
}

/**
 * Stops a charge for as long as the colleague who has begun this payment may be at it. Answers whether it is a
 * colleague's at all.
 */
export function leaveWhileUnderWay({ id }: Pick<OrderPayment, 'id'>): boolean {
  if (offlineIdOf(id)) return false;
  if (!metAt.has(id)) metAt.set(id, steadyNow());
  if (isUnderWay({ id })) throw new ColleagueCharges();
  return true;
}

/** Whether a colleague may be charging with it. Whoever closes the account and opens it again waits as long. */
export function isUnderWay({ id }: Pick<OrderPayment, 'id'>): boolean {
  const met = metAt.get(id);
  return met !== undefined && steadyNow() - met < CHARGE_LASTS_MS;
}

/** Found on the server, and neither begun on this device nor sent from it since. */
export const isColleagues = (
  { paymentOfflineId }: Pick<AccountSale, 'paymentOfflineId'>,
  { paymentId, offlineId }: CreatePaymentDto & { paymentId?: string },
): boolean => paymentId !== undefined && !offlineIdOf(paymentId) && paymentOfflineId !== offlineId;
