import { fetchLoyaltyBalance } from '@/domain/guests/loyalty/loyaltyQueries';
import { SaleProblem } from '../SaleProblem';
import { noteSale } from '../sale-record/noteSale';
import { rememberSent } from '../sale-record/storeBeforeSending';
import type { SaleProgress } from '../sale-record/types';

/**
 * A cart that changes after a redemption becomes another order. That one takes points only once those of
 * the first order, which is cancelled, are back: whether and when they are is up to the server.
 */
export async function refuseSecondRedemption(sale: SaleProgress, identifier: string) {
  const { cartId, loyaltyBefore: before } = sale;
  // Asked again, the same order takes them only once.
  if (before?.cartId === cartId) return;
  const { points, cashbackBalance } = await fetchLoyaltyBalance(identifier);
  const now = { cartId, identifier, points, cashback: Number(cashbackBalance) };
  const isMissing =
    before?.identifier === identifier &&
    (now.points < before.points || now.cashback < before.cashback);
  if (isMissing) {
    throw new SaleProblem(
      'El cobro anterior usó puntos de este cliente, y todavía no volvieron a su cuenta. Reintentá en un momento, o quitá el canje para cobrar sin él.',
    );
  }
  noteSale(sale, 'balanceRead', now);
  await rememberSent(sale);
}
