import { useState } from 'react';
import { toDecimal } from '@/core/money/money';
import { type AddToastOptions, addToast } from '@/core/notices/addToast';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import type { PosOrder } from '@/domain/orders/types';
import { SplitProblem } from '@/domain/sales/order-splits/splitChargeAmount';
import {
  balanceBeyondParts,
  coversOrder,
  isCoveredBy,
  isPending,
  splitChargeSummary,
  TOLERANCE,
  unattributedPaid,
} from '@/domain/sales/order-splits/splitPayments';
import {
  useCancelSplit,
  useClearSplits,
  useMarkSplitPaid,
} from '@/domain/sales/order-splits/splitQueries';
import type { OrderSplit } from '@/domain/sales/order-splits/types';
import { tellPartPaidTwice } from '@/domain/sales/payments/tellBalanceLeft';
import { confirmDestructive } from '@/ui';
import { type ChargeMark, partStep } from './partStep';

/** Charges the parts of a divided order, each of them once. */
export function useSplitCharges(order: PosOrder, splits: OrderSplit[], onChanged: () => void) {
  const [charging, setCharging] = useState<OrderSplit | null>(null);
  const [marks, setMarks] = useState<Readonly<Record<string, ChargeMark>>>({});
  const { mutateAsync: markPaid, isPending: isConfirming } = useMarkSplitPaid();
  const { mutateAsync: cancel, isPending: isCancelling } = useCancelSplit();
  const { mutateAsync: clear, isPending: isClearing } = useClearSplits();
  // Two quick taps would find the same payment, and close two parts with it.
  const { run: alone } = useOneAtATime();

  const pending = splits.filter(isPending);
  // The payment of a part that is being confirmed is nobody else's.
  const unattributed = unattributedPaid(
    order,
    splits.map((one) => (marks[one.id] === 'confirming' ? { ...one, status: 'PAID' } : one)),
  );
  const summary = splitChargeSummary(order, splits);
  // With all parts closed, further money was for what they left over.
  const paidAfterwards = pending.length === 0 ? Math.min(unattributed, summary.pending) : 0;
  const canUndo =
    pending.length === splits.length &&
    !isConfirming &&
    unattributed <= TOLERANCE &&
    Object.keys(marks).length === 0;

  /** The write tells about its failure. */
  const tellOwner = (write: Promise<unknown>) => write.then(onChanged, () => undefined);

  const mark = (id: string, as: ChargeMark) => setMarks((now) => ({ ...now, [id]: as }));

  async function confirm(split: OrderSplit, isJustCharged = false) {
    const { id, total } = split;
    // Otherwise the card stays as it is, or the next one's button would slide under a second tap.
    if (isJustCharged) mark(id, 'confirming');
    try {
      const wasClosed = await markPaid({ orderId: order.id, splitId: id, isJustCharged });
      if (isJustCharged && wasClosed) void tellPartPaidTwice(order.id, split);
    } catch (error) {
      if (isJustCharged) mark(id, 'unconfirmed');
      if (Number(total) > 0 && !(error instanceof SplitProblem)) addToast(NOT_CONFIRMED);
      return;
    }
    setMarks(({ [id]: _mark, ...others }) => others);
    onChanged();
  }

  return {
    summary: {
      ...summary,
      charged: toDecimal(summary.charged).plus(paidAfterwards).toNumber(),
      pending: toDecimal(summary.pending).minus(paidAfterwards).toNumber(),
    },
    /** Received, but for which part? */
    unconfirmedAmount: pending.length > 0 ? unattributed : 0,
    isForNoPart: !pending.some((split) => isCoveredBy(unattributed, split)),
    /** What no part accounts for, once all of them are paid. */
    balanceLeft: isConfirming ? 0 : balanceBeyondParts(order, splits),
    /** The order has changed since it was divided, and can still be divided anew. */
    isOutdated: canUndo && !coversOrder(splits, order),
    stepOf: (split: OrderSplit) =>
      partStep(split, { order, pending, unattributed, mark: marks[split.id] }),
    isConfirming,
    confirm: (split: OrderSplit) => void alone(() => confirm(split)),
    isCancelling,
    leaveToBalance({ id }: OrderSplit) {
      setCharging(null);
      void alone(() => tellOwner(cancel({ orderId: order.id, splitId: id })));
    },
    charging,
    charge: setCharging,
    closeCharge: () => setCharging(null),
    finishCharge(split: OrderSplit) {
      setCharging(null);
      void confirm(split, true);
    },
    canUndo,
    isClearing,
    undo: () =>
      confirmDestructive({
        title: 'Deshacer división',
        message: 'Se elimina el reparto y los productos vuelven a una sola cuenta.',
        confirmLabel: 'Deshacer',
        onConfirm: () => void alone(() => tellOwner(clear({ orderId: order.id }))),
      }),
  };
}

export type SplitCharges = ReturnType<typeof useSplitCharges>;

const NOT_CONFIRMED: AddToastOptions = {
  title: 'Falta confirmar la parte',
  description:
    'El pago se registró, pero la parte no quedó marcada. Tocá "Confirmar que ya se cobró".',
  color: 'warning',
};
