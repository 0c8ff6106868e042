import { useQuery } from '@tanstack/react-query';
import { useEffect, useEffectEvent, useRef } from 'react';
import { keepBranchFor } from '@/core/session/changeBranch';
import { dueOf, isClosed } from '@/domain/orders/orderActions';
import { orderQuery } from '@/domain/orders/orderQueries';
import type { PosOrder } from '@/domain/orders/types';
import { lookAgain } from '@/domain/sales/checkout/account/accountSale';
import { isSameSum } from '@/domain/sales/checkout/payment/refuseOtherTotal';
import type { AccountSale } from '@/domain/sales/checkout/sale-record/types';
import { isPending } from '@/domain/sales/order-splits/splitPayments';
import { useOrderSplits } from '@/domain/sales/order-splits/splitQueries';
import { SaleProblem } from '@/domain/sales/SaleProblem';

type OnScreen = {
  /** What is due, without surcharge and tip. */
  base: number;
  /** Whoever charges, or waits for the sum, hears of others that way. */
  isBusy: boolean;
  /** Shows what has changed. */
  tell: (problem: SaleProblem) => void;
};

/**
 * Others sell, charge, divide and cancel at the same account while its sheet is open: people hear of that before they
 * take a guest's money.
 */
export function useOthersAtWork(sale: AccountSale, { base, isBusy, tell }: OnScreen) {
  const { orderId, splitId } = sale;
  const { data: order } = useQuery({ ...orderQuery(orderId), enabled: !isBusy });
  // The screen behind the sheet keeps them up to date.
  const { data: splits } = useOrderSplits(orderId, { enabled: false });
  const part = splits?.find(({ id }) => id === splitId);
  // Divided, it owes as much as before, and nobody can pay it as a whole.
  const isDivided = splits?.some(isPending) ?? false;
  const isAsShown =
    splitId === null ? order && !isDivided && isStillDue(order, base) : part && isPending(part);
  const state = splitId === null ? order && `${isDivided},${stateOf(order)}` : part?.status;
  const seen = useRef<string | undefined>(undefined);

  // People go on counting money while the account is read.
  const tellNow = useEffectEvent(tell);
  const follow = useEffectEvent(() => {
    if (isBusy || state === seen.current) return;
    seen.current = state;
    if (isAsShown !== false) return;
    void keepBranchFor(lookAgain(sale, base)).catch((failure: unknown) => {
      // Without an answer, the next press asks again.
      if (failure instanceof SaleProblem) tellNow(failure);
    });
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each change
  useEffect(() => follow(), [state, isBusy]);
}

const isStillDue = (order: PosOrder, base: number) =>
  !isClosed(order.status) && isSameSum(dueOf(order), base);

/** Without surcharges: a colleague asks for theirs before they are paid, and may be paid in another way after all. */
const stateOf = ({ status, subtotal, discountTotal, amountPaid }: PosOrder) =>
  [isClosed(status), ...[subtotal, discountTotal, amountPaid ?? 0].map(Number)].join();
