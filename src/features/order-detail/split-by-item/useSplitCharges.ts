import { useState } from 'react';
import { toDecimal } from '@/core/money/money';
import { addToast } from '@/core/notices/addToast';
import { SplitProblem } from '@/domain/order-splits/splitChargeAmount';
import {
  HALF_PESO,
  hidesChargeButton,
  isCertainlyCharged,
  isPending,
  splitChargeSummary,
  unattributedPaid,
} from '@/domain/order-splits/splitPayments';
import { useClearSplits, useMarkSplitPaid } from '@/domain/order-splits/splitQueries';
import type { OrderSplit } from '@/domain/order-splits/types';
import { balanceDue, isChargeable } from '@/domain/orders/orderActions';
import type { PosOrder } from '@/domain/orders/types';
import { confirmDestructive } from '@/ui';

/** Sums of recorded amounts may be off by this. */
const TOLERANCE = 0.005;

/** What can be done with a part; nothing once it is closed. */
export type PartStep =
  'closed' | 'charge' | 'close-free' | 'confirming' | 'confirm-charged' | 'confirm-maybe-charged';

/** Charges the parts of a divided order, each of them once. */
export function useSplitCharges(order: PosOrder, splits: OrderSplit[], onChanged: () => void) {
  const [charging, setCharging] = useState<OrderSplit | null>(null);
  /** Parts that this device has charged and the server doesn't count as paid yet. */
  const [marks, setMarks] = useState<Readonly<Record<string, 'confirming' | 'unconfirmed'>>>({});
  const { mutateAsync: markPaid, isPending: isConfirming } = useMarkSplitPaid();
  const { mutateAsync: clear, isPending: isClearing } = useClearSplits();

  const pending = splits.filter(isPending);
  // The payment of a part that is being confirmed is nobody else's.
  const unattributed = unattributedPaid(
    order,
    splits.map((one) => (marks[one.id] === 'confirming' ? { ...one, status: 'PAID' } : one)),
  );
  const balance = balanceDue(order.total, order.amountPaid);
  const hasGrown =
    pending.length === 0 &&
    !isConfirming &&
    isChargeable(order.status, order.total, order.amountPaid) &&
    balance > HALF_PESO;
  const summary = splitChargeSummary(order, splits);
  // With all parts closed, further money was for what the order has grown by.
  const paidAfterwards = pending.length === 0 ? Math.min(unattributed, summary.pending) : 0;
  const canUndo =
    pending.length === splits.length &&
    !isConfirming &&
    unattributed <= TOLERANCE &&
    Object.keys(marks).length === 0;

  function stepOf(split: OrderSplit): PartStep {
    if (!isPending(split)) return 'closed';
    if (marks[split.id] === 'confirming') return 'confirming';
    if (Number(split.total) === 0) return 'close-free';
    const isRemembered = marks[split.id] === 'unconfirmed';
    if (isCertainlyCharged(split, pending, unattributed, isRemembered)) return 'confirm-charged';
    return hidesChargeButton(split, unattributed, isRemembered)
      ? 'confirm-maybe-charged'
      : 'charge';
  }

  const mark = (id: string, as: 'confirming' | 'unconfirmed') =>
    setMarks((now) => ({ ...now, [id]: as }));

  async function confirm({ id, total }: OrderSplit, isJustCharged = false) {
    // Otherwise the card stays as it is, or the next one's button would slide under a second tap.
    if (isJustCharged) mark(id, 'confirming');
    try {
      await markPaid({ orderId: order.id, splitId: id, isJustCharged });
    } catch (error) {
      if (isJustCharged) mark(id, 'unconfirmed');
      if (Number(total) > 0 && !(error instanceof SplitProblem)) addToast(NOT_CONFIRMED);
      return;
    }
    setMarks(({ [id]: _mark, ...others }) => others);
    onChanged();
  }

  async function undo() {
    if (!canUndo || isClearing) return;
    // The write tells about its failure.
    const isDone = await clear({ orderId: order.id }).then(
      () => true,
      () => false,
    );
    if (isDone) onChanged();
  }

  return {
    summary: {
      ...summary,
      charged: toDecimal(summary.charged).plus(paidAfterwards).toNumber(),
      pending: toDecimal(summary.pending).minus(paidAfterwards).toNumber(),
    },
    /** Received, but for which part? */
    unconfirmedAmount: pending.length > 0 ? unattributed : 0,
    /** What was added to the order after it was divided, once all parts are paid. */
    addedAmount: hasGrown ? balance : 0,
    stepOf,
    isConfirming,
    confirm: (split: OrderSplit) => {
      if (!isConfirming) void confirm(split);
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
        onConfirm: () => void undo(),
      }),
  };
}

export type SplitCharges = ReturnType<typeof useSplitCharges>;

const NOT_CONFIRMED = {
  title: 'Falta confirmar la parte',
  description:
    'El pago se registró, pero la parte no quedó marcada. Tocá "Confirmar que ya se cobró".',
  color: 'warning',
};
