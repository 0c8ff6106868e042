import { createStore } from 'zustand';
import { onClearUser } from '@/core/session/clearUserHooks';
import { runMutation } from '@/core/writes/runMutation';
import type { FloorPosition } from '../plan/TableFloorPlan';
import { clearSavedPositions, type FloorPositions } from './clearSavedPositions';
import { savePositionsMutation } from './savePositions';

const QUIET_MS = 700;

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
      await runMutation(savePositionsMutation, { branchId, positions });
      const left = clearSavedPositions(store.getState().moves, moves);
      store.setState({ moves: left, isSaving: false });
      saveSoon();
    } catch {
      store.setState({ isSaving: false, hasFailed: true });
    }
  }

  return {
    store,
    move(tableId: string, position: FloorPosition) {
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
      store.setState({ moves: new Map() });
    },
  };
}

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
