import { useState } from 'react';
import { addToast } from '@/core/notices/addToast';
import { useOneAtATime } from '@/core/writes/useOneAtATime';
import type { PosOrder } from '@/domain/orders/types';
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
  const { mutateAsync: create, isPending: isCreating } = useCreateSplits();
  const { run } = useOneAtATime();
  const { parts, assignment, activeId } = drawing;
  const canSubmit = splitBlockers(order, parts, assignment).length === 0;

  const change = (next: (drawing: Drawing) => Drawing) => {
    if (!isCreating) setDrawing(next);
  };

  async function submit() {
    if (!canSubmit) return;
    const splits = buildSplitDefinitions(order, parts, assignment);
    // The write tells about its failure.
    const isDone = await create({ orderId: order.id, splits }).then(
      () => true,
      () => false,
    );
    if (!isDone) return;
    addToast({ title: 'Cuenta dividida', color: 'success' });
    onChanged();
  }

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
    add: () => change((now) => addPart(now, order.items.length)),
    remove: (localId: string) => change((now) => removePart(now, localId)),
    assign: (itemId: string) => change((now) => assignItem(now, itemId)),
    submit: () => void run(submit),
  };
}

export type SplitDrawing = ReturnType<typeof useSplitDrawing>;
export type DrawnPart = SplitDrawing['parts'][number];
