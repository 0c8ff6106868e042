import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { orderKeys } from '@/core/cache/queryKeys';
import { refresh } from '@/core/cache/refresh';
import { errorText } from '@/core/errors/errorText';
import { hapticError, hapticSuccess } from '@/core/haptics/haptics';
import { formatCLP, toDecimal } from '@/core/money/money';
import { keepBranchFor } from '@/core/session/changeBranch';
import { useOneAtATime } from '@/core/writes/useOneAtATime';
import type { ServerAmount } from '@/domain/orders/types';
import { SaleProblem } from '@/domain/sales/checkout/SaleProblem';
import { playChargeSound } from '@/domain/sales/payments/playChargeSound';
import { computeSurchargeAmount } from '@/domain/sales/payments/surcharges';
import { isTenderComplete } from '@/domain/sales/payments/tender/isTenderComplete';
import { useOwnTender } from '@/domain/sales/payments/tender/useTender';
import { useProcessPayment } from '@/domain/sales/payments/useProcessPayment';
import { type ChargeResult, chargeOrder, startOrderCharge, takeBackSurcharge } from './orderCharge';

export type OrderToCharge = {
  id: string;
  orderNumber?: number | null;
  /** What is left to pay; for a part of the order, what that part comes to. */
  total: ServerAmount;
};

/** Charges an order of the server, or one part of it: once, however often it is pressed. */
export function useChargeOrder(
  order: OrderToCharge,
  splitId: string | undefined,
  /** Gets what was paid, with surcharge and tip. */
  onCharged: (paid: number) => void,
) {
  const client = useQueryClient();
  const { mutateAsync: pay } = useProcessPayment();
  const tender = useOwnTender({ occasion: splitId === undefined ? 'order' : 'part' });
  const { surchargeConfig, tip } = tender;
  const [error, setError] = useState<string | null>(null);
  const { run, isRunning } = useOneAtATime();

  // The caller's order is read again while this one is paid.
  const [base, setBase] = useState(() => Number(order.total));
  /** What the server asks for with this tender, where that isn't what the screen showed. */
  const [settledAmount, setSettledAmount] = useState<number | null>(null);
  const [charge] = useState(() => startOrderCharge(order.id, base, splitId));

  const surcharge =
    surchargeConfig && settledAmount === null
      ? computeSurchargeAmount(
          base,
          0,
          surchargeConfig.mode,
          surchargeConfig.value,
          surchargeConfig.application,
        )
      : 0;
  const amount = settledAmount ?? toDecimal(base).plus(surcharge).toNumber();
  const total = toDecimal(amount).plus(tip).toNumber();

  function forgetAnswer() {
    setSettledAmount(null);
    setError(null);
  }

  function stop(text: string) {
    hapticError();
    setError(text);
  }

  function show(result: ChargeResult) {
    if ('paid' in result) {
      hapticSuccess();
      onCharged(result.paid);
    } else if ('changedBase' in result) {
      setBase(result.changedBase);
      setSettledAmount(null);
      stop('La cuenta cambió (se agregó o quitó algo). Revisá el nuevo total y volvé a cobrar.');
    } else {
      setSettledAmount(result.settledAmount);
      const payable = formatCLP(toDecimal(result.settledAmount).plus(tip));
      const advice = tender.isCashMethod
        ? 'Revisá el efectivo'
        : `En pantalla eran ${formatCLP(total)}: revisalo`;
      stop(`El recargo del método deja el total en ${payable}. ${advice} y volvé a cobrar.`);
    }
  }

  async function press() {
    if (!tender.shown) return;
    setError(null);
    playChargeSound();
    const shown = {
      ...tender.shown,
      base,
      amount,
      isSurcharged: surchargeConfig !== undefined,
    };
    try {
      show(await keepBranchFor(chargeOrder(charge, shown, pay)));
    } catch (failure) {
      stop(textOf(failure));
    }
  }

  /** For a sheet that is closed without payment. */
  async function leave() {
    await takeBackSurcharge(charge, tender.plainMethodId).catch(() => undefined);
    refresh(client, orderKeys.detail(order.id), orderKeys.lists());
  }

  return {
    tender: {
      ...tender,
      selectMethod(id: string) {
        tender.selectMethod(id);
        forgetAnswer();
      },
      clearMethod() {
        tender.clearMethod();
        forgetAnswer();
      },
    },
    base,
    surcharge,
    total,
    canCharge: total > 0 && isTenderComplete(tender, total),
    isCharging: isRunning,
    error,
    charge: () => run(press),
    leave,
  };
}

function textOf(failure: unknown): string {
  return failure instanceof SaleProblem ? failure.message : errorText(failure);
}
