import { useEffectEvent, useLayoutEffect, useRef } from 'react';
import { toDecimal } from '@/core/money/money';
import { cashDue, computeReceivedAndChange } from './cashReceived';
import type { TenderFields } from './tender/tenderFields';

type CashFields = Pick<TenderFields, 'amountReceived' | 'exactFor'> & {
  isCashMethod: boolean;
  setAmountReceived: (digits: string, exactFor?: string) => void;
};

/**
 * Exact cash is the sum that was on the button. It goes along with what the cashier changes at once, such as a tip, which
 * guests hear of before they pay. What the service or the office changes leaves it, like all that people have typed: it may
 * be counted by then, and the screen has to tell what goes back or is missing.
 *
 * `asked` changes with what those two ask for, and with nothing else.
 */
export function useExactCash(cash: CashFields, total: number, asked: string) {
  const { isCashMethod } = cash;
  const askedBefore = useRef<string | null>(null);
  const follow = useEffectEvent(() => {
    const isCashiersChange = askedBefore.current === asked;
    askedBefore.current = asked;
    if (!isCashMethod || cash.exactFor === null) return;
    const exact = String(cashDue(total));
    if (cash.exactFor === asked) {
      if (cash.amountReceived !== exact) cash.setAmountReceived(exact, asked);
    } else if (isCashiersChange) {
      // It isn't exact any more, also if a promotion ends or comes back.
      cash.setAmountReceived(cash.amountReceived);
    }
  });
  // Before anybody sees the new total beside the old cash.
  // biome-ignore lint/correctness/useExhaustiveDependencies: for each change of the sum
  useLayoutEffect(() => follow(), [isCashMethod, total, asked]);
}

/** What was handed over; 0 with any other tender than cash. */
export const cashGiven = ({
  isCashMethod,
  amountReceived,
}: Pick<CashFields, 'isCashMethod' | 'amountReceived'>) =>
  isCashMethod ? Number(amountReceived) : 0;

/** A promotion may leave nothing to hand over. */
export const isFreeInCash = (total: number) => cashDue(total).isZero();

export const isEnoughCash = (total: number, digits: string) =>
  isFreeInCash(total) || computeReceivedAndChange(digits, total).receivedEnough;

/** What is left of it once some of the total is paid, so that the change stays the same: in whole pesos, as people type it. */
export function cashLeft(cash: number, total: number, paid: number) {
  const rest = cashDue(toDecimal(total).minus(paid).toNumber());
  return String(Math.max(0, rest.plus(cash).minus(cashDue(total)).toNumber()));
}
