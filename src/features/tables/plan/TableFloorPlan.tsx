import type { DiningTable } from '@/domain/tables/types';

/** In floor units: one layout point at a zoom of 100 %. */
export type FloorPosition = { x: number; y: number };

export type TableFloorPlanProps = {
  tables: readonly DiningTable[];
  /** By the table's id. */
  positions: ReadonlyMap<string, FloorPosition>;
  openCount: (table: DiningTable) => number;
  reservationHint: (table: DiningTable) => string | undefined;
  draggable: boolean;
  onMove: (tableId: string, position: FloorPosition) => void;
  onTap: (table: DiningTable) => void;
};

export const TableFloorPlan = (_props: TableFloorPlanProps) => null;
