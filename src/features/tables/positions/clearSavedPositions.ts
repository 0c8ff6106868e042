import type { FloorPosition } from '../plan/TableFloorPlan';

export type FloorPositions = ReadonlyMap<string, FloorPosition>;

/** What is left to save: a table that was moved again meanwhile stays. */
export const clearSavedPositions = (pending: FloorPositions, saved: FloorPositions) =>
  new Map(
    [...pending].filter(([id, { x, y }]) => {
      const known = saved.get(id);
      return known?.x !== x || known.y !== y;
    }),
  );
