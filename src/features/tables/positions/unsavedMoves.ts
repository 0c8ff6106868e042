import { createStore } from 'zustand';
import { queryClient } from '@/core/cache/queryClient';
import { onClearUser } from '@/core/session/clearUserHooks';
import { runMutation } from '@/core/writes/runMutation';
import { tablesQuery } from '@/domain/room/tables/tableQueries';
import type { DiningTable } from '@/domain/room/tables/types';
import type { FloorPosition } from '../plan/TableFloorPlan';
import { clearSavedPositions, type FloorPositions } from './clearSavedPositions';
import { savePositionsMutation } from './savePositions';

const QUIET_MS = 700;

type Place = Pick<DiningTable, 'positionX' | 'positionY'>;

type Unsaved = {
  /** By the table's id, in the order in which they were first moved. */
  moves: FloorPositions;
  isSaving: boolean;
  /** The last attempt failed, and people decide when to try again. */
  hasFailed: boolean;
};

export type UnsavedMoves = ReturnType<typeof createUnsavedMoves>;

/** They outlive the screen on which the tables of a branch were moved, or they would be lost with it. */
function createUnsavedMoves(branchId: string) {
  const store = createStore<Unsaved>(() => ({
    moves: new Map(),
    isSaving: false,
    hasFailed: false,
  }));
  let timer: ReturnType<typeof setTimeout> | undefined;
  let atWork = Promise.resolve();
  /** Where each moved table stood before, and where it was sent since: perhaps it arrived. */
  const places = new Map<string, Place[]>();
  let hasFailedBefore = false;

  const isWhereLeft = (table: DiningTable) =>
    places.get(table.id)?.some((place) => isSamePlace(place, table)) ?? true;

  function saveSoon() {
    clearTimeout(timer);
    const { moves, isSaving, hasFailed } = store.getState();
    if (moves.size > 0 && !isSaving && !hasFailed) timer = setTimeout(save, QUIET_MS);
  }

  function save() {
    clearTimeout(timer);
    const { moves, isSaving } = store.getState();
    if (!isSaving) atWork = send(moves);
    return atWork;
  }

  async function send(moves: FloorPositions) {
    store.setState({ isSaving: true, hasFailed: false });
    const positions = [...moves].map(([id, { x, y }]) => ({ id, positionX: x, positionY: y }));
    try {
      const saving = { branchId, positions, ...(hasFailedBefore && { isWhereLeft }) };
      for (const place of positions) places.get(place.id)?.push(place);
      await runMutation(savePositionsMutation, saving);
      const left = clearSavedPositions(store.getState().moves, moves);
      hasFailedBefore = false;
      for (const id of places.keys()) if (!left.has(id)) places.delete(id);
      store.setState({ moves: left, isSaving: false });
      saveSoon();
    } catch {
      hasFailedBefore = true;
      store.setState({ isSaving: false, hasFailed: true });
    }
  }

  return {
    store,
    move(tableId: string, position: FloorPosition) {
      const tables = queryClient.getQueryData(tablesQuery(branchId).queryKey);
      const table = tables?.find(({ id }) => id === tableId);
      if (table && !places.has(tableId)) places.set(tableId, [table]);
      store.setState(({ moves }) => ({ moves: new Map(moves).set(tableId, position) }));
      saveSoon();
    },
    retry() {
      store.setState({ hasFailed: false });
      saveSoon();
    },
    /** Without the wait for more, after a failure too. Answers whether it worked. */
    async saveNow(): Promise<boolean> {
      // What was moved since that one began is not in it.
      await atWork;
      if (store.getState().moves.size > 0) await save();
      return !store.getState().hasFailed;
    },
    drop() {
      clearTimeout(timer);
      places.clear();
      store.setState({ moves: new Map() });
    },
  };
}

/** The service may round them. */
const isSamePlace = (one: Place, other: Place) =>
  isNear(one.positionX, other.positionX) && isNear(one.positionY, other.positionY);

const isNear = (one: number | null, other: number | null) =>
  one == null ? other == null : other != null && Math.abs(one - other) < 1;

const branches = new Map<string, UnsavedMoves>();

export function unsavedMovesOf(branchId: string): UnsavedMoves {
  const known = branches.get(branchId) ?? createUnsavedMoves(branchId);
  branches.set(branchId, known);
  return known;
}

onClearUser(() => {
  for (const unsaved of branches.values()) unsaved.drop();
  branches.clear();
});
