import { toggleAssignment } from '@/domain/sales/order-splits/splitDrawing';
import type { SplitAssignment, SplitPart } from '@/domain/sales/order-splits/types';

/** A division that nobody but this device knows of yet. */
export type Drawing = {
  parts: readonly SplitPart[];
  assignment: SplitAssignment;
  /** The part that gets the lines that are tapped. */
  activeId: string;
  /** Local ids are never used twice: an old one may still stand in the assignment. */
  nextNumber: number;
};

const nameOf = (index: number) => `Persona ${index + 1}`;

export const FIRST_DRAWING: Drawing = {
  parts: [
    { localId: 'p1', label: nameOf(0) },
    { localId: 'p2', label: nameOf(1) },
  ],
  assignment: {},
  activeId: 'p1',
  nextNumber: 3,
};

export const MIN_PARTS = 2;

export function addPart(drawing: Drawing, lineCount: number): Drawing {
  const { parts, nextNumber } = drawing;
  if (parts.length >= lineCount) return drawing;
  const localId = `p${nextNumber}`;
  return {
    ...drawing,
    parts: [...parts, { localId, label: nameOf(parts.length) }],
    activeId: localId,
    nextNumber: nextNumber + 1,
  };
}

/** Its lines have to be assigned again, and the parts after it move up. */
export function removePart(drawing: Drawing, localId: string): Drawing {
  const left = drawing.parts.filter((part) => part.localId !== localId);
  const [first] = left;
  if (!first || left.length < MIN_PARTS) return drawing;
  return {
    ...drawing,
    parts: left.map((part, index) => ({ ...part, label: nameOf(index) })),
    assignment: Object.fromEntries(
      Object.entries(drawing.assignment).filter(([, owner]) => owner !== localId),
    ),
    activeId: drawing.activeId === localId ? first.localId : drawing.activeId,
  };
}

export const assignItem = (drawing: Drawing, itemId: string): Drawing => ({
  ...drawing,
  assignment: toggleAssignment(drawing.assignment, itemId, drawing.activeId),
});
