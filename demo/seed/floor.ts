/*
 * Lays out the tables of one branch in three zones, each zone a row on the floor plan and each
 * table a column. The same codes serve for any branch, so the id depends on where the table
 * stands.
 */
import { idOf } from '../engine/ids';
import type { DiningTable } from '../records/sales';
import { put, type State } from '../state';
import { BRANCHES, RESTAURANT } from './businesses';

export const tableId = (code: string): string => idOf(`table ${code}`);

const ZONES = [
  { area: 'Salón', codes: ['1', '2', '3', '4', '5', '6'], seats: 4 },
  { area: 'Terraza', codes: ['T1', 'T2', 'T3', 'T4', 'T5'], seats: 4 },
  { area: 'Barra', codes: ['B1', 'B2', 'B3'], seats: 2 },
];
const STEP = 140;

export function addTables(state: State, locationId = BRANCHES.center): void {
  // The central branch keeps the short id that tableId gives, which other seeds use; elsewhere the
  // branch is part of it, so table 1 exists once per branch.
  const idAt = (code: string) =>
    locationId === BRANCHES.center ? tableId(code) : idOf(`table ${locationId} ${code}`);
  ZONES.forEach(({ area, codes, seats }, row) => {
    // Table T2, second in the second zone, stands at 140, 140, and table 3 at 280, 0.
    codes.forEach((code, column) => {
      put<DiningTable>(state.tables, {
        id: idAt(code),
        tenantId: RESTAURANT,
        code,
        area,
        seats,
        status: 'AVAILABLE',
        isActive: true,
        locationId,
        positionX: column * STEP,
        positionY: row * STEP,
        mergedIntoTableId: null,
        qrToken: null,
        permanentId: null,
        deletedAt: null,
      });
    });
  });
}
