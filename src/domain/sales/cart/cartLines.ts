import Decimal from 'decimal.js';
import type { DraftItem } from '@/domain/orders/types';

export type NewLine = Omit<DraftItem, 'localId'>;

/**
 * Adds to the first line that is the same thing, or appends a new one. After a change of price all of
 * them cost what the last one does.
 */
export function addLine(lines: readonly DraftItem[], added: NewLine): DraftItem[] {
  const same = lines.find((line) => isSameThing(line, added));
  if (!same) return [...lines, { ...added, localId: newLocalId() }];
  const { unitPrice } = added;
  return lines.map((line) =>
    line === same ? { ...line, unitPrice, quantity: line.quantity + added.quantity } : line,
  );
}

/** A listed price takes no part, but a typed one tells two things apart. */
const isSameThing = (line: DraftItem, added: NewLine) =>
  line.productId === added.productId &&
  line.variantId === added.variantId &&
  (line.measureQuantity ?? null) === (added.measureQuantity ?? null) &&
  Boolean(line.isOpenPrice) === Boolean(added.isOpenPrice) &&
  (!added.isOpenPrice || line.unitPrice === added.unitPrice) &&
  (line.notes ?? null) === (added.notes ?? null) &&
  JSON.stringify(line.options) === JSON.stringify(added.options) &&
  JSON.stringify(line.bundleComponentSelections ?? null) ===
    JSON.stringify(added.bundleComponentSelections ?? null);

export const dearestTypedPrice = (lines: readonly DraftItem[]) =>
  Decimal.max(0, ...lines.flatMap((line) => (line.isOpenPrice ? [line.unitPrice] : [])));

const newLocalId = () => `${Date.now()}-${Math.random().toString(36).slice(2, 9)}`;
