/*
 * Keeps the drawing of a division in local state and derives what the screen shows from it: parts
 * with their totals, progress, and whether it can be sent. Edits pass through change, which
 * applies the pure functions of ./drawing to the latest state. submit turns the drawing into
 * definitions, sends them, and calls onChanged once they have been accepted.
 */
import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { addToast } from '@/core/notices/addToast';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import type { PosOrder } from '@/domain/orders/types';
import { pricedForCharge } from '@/domain/sales/discounts/pricedForCharge';
import { pricedInTime } from '@/domain/sales/discounts/pricedInTime';
import { showPromotions } from '@/domain/sales/discounts/showPromotions';
import {
  buildSplitDefinitions,
  emptyParts,
  partItemCount,
  partTotal,
  splitBlockers,
  splitProgress,
} from '@/domain/sales/order-splits/splitDrawing';
import { useCreateSplits } from '@/domain/sales/order-splits/splitQueries';
import type { SplitPart } from '@/domain/sales/order-splits/types';
import { addPart, assignItem, type Drawing, FIRST_DRAWING, MIN_PARTS, removePart } from './drawing';

/** Shares out an order's lines, and sends the division once every line and every part has its own. */
export function useSplitDrawing(order: PosOrder, onChanged: () => void) {
  const [drawing, setDrawing] = useState(FIRST_DRAWING);
  const client = useQueryClient();
  const { mutateAsync: create } = useCreateSplits();
  const { run, isRunning: isCreating } = useOneAtATime();
  const { parts, assignment, activeId } = drawing;
  // Worked out on each render, so it follows changes to the order as well as to the drawing.
  const canSubmit = splitBlockers(order, parts, assignment).length === 0;

  // Takes a function rather than a finished drawing, so quick taps build on each other: adding
  // twice to two parts gives p3 and p4, not p3 twice. Edits made while a submit runs are dropped,
  // or the screen would differ from what was sent.
  const change = (next: (drawing: Drawing) => Drawing) => {
    if (!isCreating) setDrawing(next);
  };

  async function submit() {
    if (!canSubmit) return;
    // Built before the first await, from the same render that canSubmit was worked out in.
    const splits = buildSplitDefinitions(order, parts, assignment);
    // Since the sheet opened, a colleague may have left the surcharge of a card there that nobody used.
    await pricedInTime(showPromotions(client, order.id, pricedForCharge)).catch(() => undefined);
    // The write tells about its failure.
    const isDone = await create({ orderId: order.id, splits }).then(
      () => true,
      () => false,
    );
    // After a failure the drawing stays as it was and can be sent again.
    if (!isDone) return;
    addToast({ title: 'Cuenta dividida', color: 'success' });
    onChanged();
  }

  // index and label follow the part's place and shift when an earlier part is removed. localId
  // stays the same, so totals and callbacks go by it.
  const drawnPart = ({ localId, label }: SplitPart, index: number) => ({
    localId,
    label,
    index,
    isActive: localId === activeId,
    total: partTotal(order, assignment, localId),
    itemCount: partItemCount(order, assignment, localId),
  });

  return {
    parts: parts.map(drawnPart),
    activeLabel: parts.find(({ localId }) => localId === activeId)?.label ?? '',
    /** Its place among the parts; -1 without one. */
    partIndexOf: (itemId: string) =>
      parts.findIndex(({ localId }) => localId === assignment[itemId]),
    progress: splitProgress(order, assignment),
    emptyLabels: emptyParts(order, parts, assignment).map(({ label }) => label),
    canAdd: parts.length < order.items.length,
    canRemove: parts.length > MIN_PARTS,
    canSubmit,
    isCreating,
    activate: (localId: string) => change((now) => ({ ...now, activeId: localId })),
    // addPart and removePart check the limits themselves, because now may be newer than the canAdd
    // or canRemove on screen.
    add: () => change((now) => addPart(now, order.items.length)),
    remove: (localId: string) => change((now) => removePart(now, localId)),
    // The line goes to the part that is active when the update is applied, so an activate just
    // before it counts.
    assign: (itemId: string) => change((now) => assignItem(now, itemId)),
    submit: () => void run(submit),
  };
}

export type SplitDrawing = ReturnType<typeof useSplitDrawing>;
export type DrawnPart = SplitDrawing['parts'][number];
