import { useEffect, useEffectEvent, useState } from 'react';
import { isServiceDown } from '@/core/errors/failedWrite';
import { hapticError } from '@/core/haptics/haptics';
import { toDecimal } from '@/core/money/money';
import { keepBranchFor } from '@/core/session/changeBranch';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { needService, ServiceAway } from '@/domain/sales/checkout/offline/needService';
import { checkService, isOnline } from '@/domain/sales/offline-queue/sending/offlineQueue';
import type { ShownTender } from '@/domain/sales/payments/paymentBody';
import { playChargeSound } from '@/domain/sales/payments/playChargeSound';
import { wholeSurchargeOn } from '@/domain/sales/payments/surcharges';
import {
  isTenderComplete,
  whatIsMissing,
  whyNotCharged,
} from '@/domain/sales/payments/tender/isTenderComplete';
import type { EnteredTender } from '@/domain/sales/payments/tender/useTender';
import { SaleProblem } from '@/domain/sales/SaleProblem';

/** What was in sight when somebody pressed. */
export type ShownCharge = NonNullable<EnteredTender['shown']> &
  ShownTender & {
    /** With the surcharge, and without the tip. */
    amount: number;
    surcharge: number;
  };

type AccountCharge<Account> = {
  tender: EnteredTender;
  /** As the screen behind the sheet has it. */
  opened: Account;
  /** What is left to pay, without surcharge and tip. */
  dueOf: (account: Account) => number;
  /** What the service knows of it by now, with the promotions in force. */
  read: () => Promise<Partial<Account>>;
  /** Shows what has changed, and says why nothing was charged. */
  explain: (failure: unknown) => string;
  /** Why nothing can be charged without a network. */
  needsService: string;
};

/**
 * What the sheet of an account shows, and how a press runs: of an order, a part of it or a whole table. How
 * each of them is paid is left to `charge`.
 */
export function useAccountCharge<Account extends object>({
  tender,
  opened,
  dueOf,
  read,
  explain,
  needsService,
}: AccountCharge<Account>) {
  // The caller's orders are read again while they are paid.
  const [account, setAccount] = useState(opened);
  /** What the service asks for with this tender, where that isn't what the screen showed. */
  const [settledAmount, setSettledAmount] = useState<number | null>(null);
  /** What the button said that opened the sheet. Null once some of that is paid here. */
  const [pressed, setPressed] = useState<number | null>(() => dueOf(opened));
  const [problem, setProblem] = useState<string | null>(null);
  /** Nobody is told a total that a promotion is about to lower, or asked for what may be paid already. */
  const [isPricing, setPricing] = useState(true);
  const { run, isRunning, isAtWork } = useOneAtATime();

  const base = dueOf(account);
  const estimate = wholeSurchargeOn(base, tender.surchargeConfig);
  const surcharge = settledAmount === null ? estimate : 0;
  const amount = settledAmount ?? toDecimal(base).plus(surcharge).toNumber();
  // Where a colleague has charged it, the tip goes back to the guest with the rest.
  const tip = base > 0 ? tender.tip : 0;
  const total = toDecimal(amount).plus(tip).toNumber();

  function show(changes: Partial<Account>, settled: number | null = null) {
    setAccount((known) => ({ ...known, ...changes }));
    setSettledAmount(settled);
  }

  async function price() {
    setPricing(true);
    try {
      await needService(needsService);
      show(await keepBranchFor(read()));
    } catch (failure) {
      // Without an answer, the next press asks again.
      if (isServiceDown(failure)) await checkService();
      if (failure instanceof SaleProblem) setProblem(explain(failure));
      else if (!isOnline()) setProblem(explain(new ServiceAway(needsService)));
    }
    setPricing(false);
  }
  const priceFirst = useEffectEvent(price);
  useEffect(() => void priceFirst(), []);

  function stop(reason: string) {
    hapticError();
    setProblem(reason);
  }

  /** Whatever asks the service for this account: one at a time, and in its branch. */
  const attempt = (work: () => Promise<unknown>) =>
    run(async () => {
      setProblem(null);
      try {
        await keepBranchFor(work());
      } catch (failure) {
        // A payment that had no answer has asked already. Until that is over, people read that they wait.
        if (isServiceDown(failure) && isOnline()) await checkService();
        stop(explain(failure));
      }
    });

  async function charge(pay: (shown: ShownCharge) => Promise<unknown>) {
    const { shown } = tender;
    if (!shown) return;
    const refusal = whyNotCharged(tender, total);
    if (refusal) return stop(refusal);
    await attempt(async () => {
      playChargeSound();
      await needService(needsService);
      await pay({ ...shown, amount, surcharge });
    });
  }

  return {
    account,
    /** For the sheet that draws it. */
    inSight: {
      /** Without surcharge and tip. */
      base,
      /** What others have made of it, whatever tender and tip are chosen. */
      due: toDecimal(amount).minus(estimate).toNumber(),
      surcharge,
      tip,
      total,
      pressed,
      problem,
      missing: whatIsMissing(tender, total),
      isPricing,
      canCharge: !isPricing && base > 0 && isTenderComplete(tender, total),
      isCharging: isRunning,
    },
    isAtWork,
    show,
    price,
    charge,
    attempt,
    setProblem,
    /** Some of what guests and cashier have been told is paid. */
    forgetPressed: () => setPressed(null),
  };
}
