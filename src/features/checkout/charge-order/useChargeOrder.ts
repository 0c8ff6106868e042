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
import { computeReceivedAndChange } from '@/domain/sales/payments/cashReceived';
import { cashField } from '@/domain/sales/payments/exactCash';
import { playChargeSound } from '@/domain/sales/payments/playChargeSound';
import { computeSurchargeAmount } from '@/domain/sales/payments/surcharges';
import { isTipSatisfied } from '@/domain/sales/payments/tips';
import { useProcessPayment } from '@/domain/sales/payments/useProcessPayment';
import { useTipState } from '@/domain/sales/payments/useTipState';
import { type ChargeResult, chargeOrder, startOrderCharge, takeBackSurcharge } from './orderCharge';
import { useOrderTenders } from './useOrderTenders';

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
  const [pickedMethodId, setPickedMethodId] = useState<string | null>(null);
  const { selected, surchargeConfig, plainMethodId, ...tenders } = useOrderTenders(
    pickedMethodId,
    splitId === undefined ? 'order' : 'part',
  );
  const tips = useTipState();
  const [cash, setCash] = useState('');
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
  const total = toDecimal(amount).plus(tips.tip).toNumber();
  const { amountReceived, setAmountReceived } = cashField({ total, chosen: cash, choose: setCash });
  const isCash = selected?.type === 'CASH';
  const hasEnough = !isCash || computeReceivedAndChange(amountReceived, total).receivedEnough;

  function pick(methodId: string | null) {
    setPickedMethodId(methodId);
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
      const payable = formatCLP(toDecimal(result.settledAmount).plus(tips.tip));
      const advice = isCash
        ? 'Revisá el efectivo'
        : `En pantalla eran ${formatCLP(total)}: revisalo`;
      stop(`El recargo del método deja el total en ${payable}. ${advice} y volvé a cobrar.`);
    }
  }

  async function press() {
    if (!selected) return;
    setError(null);
    playChargeSound();
    const shown = {
      methodId: selected.id,
      base,
      amount,
      isSurcharged: surchargeConfig !== undefined,
      tip: tips.tip,
    };
    try {
      show(await keepBranchFor(chargeOrder(charge, shown, pay)));
    } catch (failure) {
      stop(textOf(failure));
    }
  }

  /** For a sheet that is closed without payment. */
  async function leave() {
    await takeBackSurcharge(charge, plainMethodId).catch(() => undefined);
    refresh(client, orderKeys.detail(order.id), orderKeys.lists());
  }

  return {
    ...tenders,
    selected,
    isMethodPicked: selected?.id === pickedMethodId,
    selectMethod: pick,
    clearMethod: () => pick(null),
    isCash,
    amountReceived,
    setAmountReceived,
    tips,
    base,
    surcharge,
    total,
    canCharge:
      selected !== null && total > 0 && hasEnough && isTipSatisfied(tips.mandatory, tips.tip),
    isCharging: isRunning,
    error,
    charge: () => run(press),
    leave,
  };
}

function textOf(failure: unknown): string {
  return failure instanceof SaleProblem ? failure.message : errorText(failure);
}
