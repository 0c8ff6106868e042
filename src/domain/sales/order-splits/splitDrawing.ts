import { toDecimal } from '@/core/money/money';
import type { PosOrder, PosOrderItem } from '@/domain/orders/types';
import type { SplitAssignment, SplitDefinition, SplitPart } from './types';

type LineAmount = 'lineTotal' | 'discountTotal' | 'depositTotal';
type OrderLines = {
  items: readonly Pick<PosOrderItem, 'id' | LineAmount>[];
};
type DivisibleOrder = OrderLines & Pick<PosOrder, 'subtotal' | 'total'>;

export const canSplitOrder = ({ items }: { items: readonly unknown[] }) => items.length >= 2;

/** Puts a line into a part, or takes it out when it is there already. */
export function toggleAssignment(
  assignment: SplitAssignment,
  itemId: string,
  localId: string,
): SplitAssignment {
  const { [itemId]: current, ...others } = assignment;
  return current === localId ? others : { ...others, [itemId]: localId };
}

const linesOf = <Line extends { id: string }>(
  { items }: { items: readonly Line[] },
  assignment: SplitAssignment,
  localId: string | undefined,
) => items.filter(({ id }) => assignment[id] === localId);

export const partItemCount = (order: OrderLines, assignment: SplitAssignment, localId: string) =>
  linesOf(order, assignment, localId).length;

export const emptyParts = (
  order: OrderLines,
  parts: readonly SplitPart[],
  assignment: SplitAssignment,
) => parts.filter(({ localId }) => partItemCount(order, assignment, localId) === 0);

/** Why the division can't be sent yet. */
export function splitBlockers(
  order: OrderLines,
  parts: readonly SplitPart[],
  assignment: SplitAssignment,
): string[] {
  const unassigned = linesOf(order, assignment, undefined).length;
  return [
    ...(parts.length < 2 ? ['Necesitás al menos 2 partes.'] : []),
    ...(unassigned > 0
      ? [`Falta asignar ${unassigned} ${unassigned === 1 ? 'ítem' : 'ítems'}.`]
      : []),
    ...emptyParts(order, parts, assignment).map(({ label }) => `"${label}" no tiene ítems.`),
  ];
}

export const buildSplitDefinitions = (
  order: OrderLines,
  parts: readonly SplitPart[],
  assignment: SplitAssignment,
): SplitDefinition[] =>
  parts.map(({ localId, label }) => ({
    label,
    itemIds: linesOf(order, assignment, localId).map(({ id }) => id),
  }));

/** What a part comes to until the server has computed it, in whole pesos. */
export const partTotal = (order: DivisibleOrder, assignment: SplitAssignment, localId: string) =>
  shareOfTotal(order, linesOf(order, assignment, localId));

export function splitProgress(order: DivisibleOrder, assignment: SplitAssignment) {
  const unassigned = linesOf(order, assignment, undefined);
  return {
    lines: order.items.length,
    assigned: order.items.length - unassigned.length,
    pending: unassigned.length,
    pendingAmount: shareOfTotal(order, unassigned),
  };
}

/**
 * A line's own discount is for whoever ordered it, and so is the deposit of its bottles. The discounts of
 * the whole order, taxes and other charges are carried in proportion.
 */
function shareOfTotal({ items, subtotal, total }: DivisibleOrder, lines: OrderLines['items']) {
  const whole = toDecimal(subtotal).minus(sumOf(items, 'discountTotal'));
  const deposit = sumOf(lines, 'depositTotal');
  if (!whole.greaterThan(0)) return deposit.round().toNumber();
  return sumOf(lines, 'lineTotal')
    .minus(sumOf(lines, 'discountTotal'))
    .times(toDecimal(total).minus(sumOf(items, 'depositTotal')))
    .div(whole)
    .plus(deposit)
    .round()
    .toNumber();
}

const sumOf = (lines: OrderLines['items'], amount: LineAmount) =>
  lines.reduce((sum, line) => sum.plus(line[amount] ?? 0), toDecimal(0));
