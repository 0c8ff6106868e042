/*
 * Holds the choice of a new table for an order and carries out the move. The list comes from
 * cached tables and open orders, but `moveTo` reads both afresh before it writes. A write whose
 * outcome is unclear is kept in `unheard`, and is finished later if the order shows up at the new
 * table or if a retry finds it there. Each of these ways ends in `finish`, which tells the user,
 * the owner, the local cart and the check-in.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { actionErrorText } from '@/core/errors/approvalErrors';
import { showErrorToast } from '@/core/errors/errorToast';
import { isLeftOpen } from '@/core/errors/failedWrite';
import { addToast } from '@/core/notices/addToast';
import { useCan } from '@/core/permissions/grants';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import type { PosOrder } from '@/domain/orders/types';
import { USUAL_STAY } from '@/domain/room/reservations/expectedMeanwhile';
import { useExpectedMeanwhile } from '@/domain/room/reservations/useExpectedMeanwhile';
import { canMoveToTable } from '@/domain/room/tables/canMoveToTable';
import { moveCheckIn } from '@/domain/room/tables/checkInOrder';
import { isTableMeant, mainTableOf } from '@/domain/room/tables/joinedTables';
import {
  useMoveOrderTable,
  useOpenOrdersByTable,
  useTables,
} from '@/domain/room/tables/tableQueries';
import { ALL_ZONE, visibleTables } from '@/domain/room/tables/tableZones';
import type { DiningTable } from '@/domain/room/tables/types';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { PAPER_ADVICE_MS } from '../paperAdvice';

export type OrderToMove = {
  orderId: string;
  orderLabel?: string;
  /** The order's branch. */
  locationId?: string | null;
  /**
   * Without one the order has no table to leave, so no check-in is moved.
   */
  currentTableId?: string | null;
};

/**
 * All that `finish` needs, kept together so that a move can still be completed after its attempt
 * has ended.
 */
type Move = {
  to: DiningTable;
  /** The table at which nobody else stays. */
  leaves?: string | null;
  /** What the kitchen has to hear. */
  paperNote?: string;
};

/** Another table for one order, which has to be free up to the last moment. */
export function useMoveTable(
  { orderId, orderLabel = 'Orden', locationId, currentTableId }: OrderToMove,
  onMoved: () => void,
) {
  // Stands in only when the order brings no branch of its own.
  const activeBranchId = useCurrentBranchId();
  const isAllowed = useCan('POS_CREATE_ORDER');
  const tables = useTables(isAllowed);
  const openOrders = useOpenOrdersByTable();
  const expected = useExpectedMeanwhile(USUAL_STAY, tables.data);
  const { mutateAsync: moveOrder } = useMoveOrderTable();
  const [search, setSearch] = useState('');
  const [chosenId, setChosenId] = useState<string | null>(null);
  const [problem, setProblem] = useState<string | null>(null);
  const [unheard, setUnheard] = useState<Move | null>(null);
  const { run, isRunning } = useOneAtATime();

  // Takes the busy tables as an argument so that the list and the last check before writing apply
  // the same rule, one to cached orders and the other to fresh ones.
  const isFree = (table: DiningTable, busyTableIds: ReadonlySet<string>) =>
    canMoveToTable(table, currentTableId, locationId ?? activeBranchId, busyTableIds);
  const busyNow = new Set(openOrders.byTable.keys());
  const free = visibleTables(tables.data ?? [], ALL_ZONE).filter((one) => isFree(one, busyNow));
  // Looked up among the free tables at each render. If someone else takes the table it becomes
  // undefined, and `canMove` turns false with it.
  const chosen = free.find(({ id }) => id === chosenId);
  const currentTable = tables.data?.find(({ id }) => id === currentTableId);
  const isLoading = tables.isLoading || openOrders.isLoading;
  const isError = tables.isError || openOrders.isError;
  const canMove = isAllowed && chosen !== undefined && !isLoading && !isError;

  // Clears `unheard` first so that the effect below doesn't finish the same move again. The toast
  // stays for `PAPER_ADVICE_MS` when it carries a note for the kitchen.
  function finish({ to, leaves, paperNote }: Move) {
    setUnheard(null);
    addToast({
      title: `${orderLabel} movida a mesa ${to.code}`,
      description: paperNote,
      color: 'success',
      timeout: paperNote ? PAPER_ADVICE_MS : undefined,
    });
    onMoved();
    // Read at this moment through `getState`, not from the last render, as the cart may have
    // changed while the move was on its way.
    const { place, setTable } = useActiveOrderStore.getState();
    // What this device adds next is for the same guests.
    if (leaves && place.tableId === leaves) setTable(to.id, to.code, place.accountId);
    // Not awaited: the order has already moved, and a failure here only shows a toast.
    if (currentTableId) void moveCheckIn(currentTableId, orderId).catch(showErrorToast);
  }

  // The live link, or a later reading, may tell what the answer didn't.
  const isSeenThere =
    unheard !== null &&
    !isRunning &&
    (currentTableId === unheard.to.id || openOrders.byTable.get(unheard.to.id)?.id === orderId);
  // Sees the latest `unheard` and `finish` without making them dependencies, so the effect runs
  // when `isSeenThere` changes and not on every render. `isRunning` has to be false for that,
  // which leaves a running attempt to finish itself.
  const finishUnheard = useEffectEvent(() => unheard && finish(unheard));
  useEffect(() => {
    if (isSeenThere) finishUnheard();
  }, [isSeenThere]);

  /** Answers what keeps the order where it is. */
  async function moveTo({ id }: DiningTable): Promise<string | null> {
    // `refetch` resolves even when the read fails, so both results are checked for an error, and
    // for data, before anything is decided on them.
    const [freshTables, freshOrders] = await Promise.all([tables.refetch(), openOrders.refetch()]);
    if (freshTables.isError || freshOrders.isError || !freshTables.data || !freshOrders.data) {
      return 'No se pudo verificar la disponibilidad. Actualizá e intentá de nuevo.';
    }
    // Only the state is cleared. This call still holds the value from its own render, which is
    // compared further down to recognise a retry for the same table.
    setUnheard(null);
    const table = freshTables.data.find((one) => one.id === id);
    // An earlier attempt whose answer was lost.
    const isThere = freshOrders.data.some((one) => one.id === orderId && one.tableId === id);
    const tableOf = mainTableOf(freshTables.data);
    const busyTableIds = new Set(
      freshOrders.data.flatMap(({ tableId }) => (tableId ? tableOf(tableId) : [])),
    );
    // An order that is already there skips the check for a free table, since the order itself
    // would make that table busy.
    if (!table || (!isThere && !isFree(table, busyTableIds))) {
      setChosenId(null);
      return 'Esa mesa ya no está disponible. Elegí otra.';
    }
    const paperNote =
      currentTable &&
      `Si su comanda ya salió en papel, dice mesa ${currentTable.code}: avisá a la cocina.`;
    // Both sides go through `tableOf`, so tables that it maps to the same id count as one.
    const staysThere = (one: PosOrder) =>
      one.id !== orderId && tableOf(one.tableId ?? '') === tableOf(currentTableId ?? '');
    // With orders A and B at table 5, moving A gives null because B stays, and the cart on this
    // device keeps table 5. With A alone, table 5 is left and the cart follows to the new one.
    const leaves = freshOrders.data.some(staysThere) ? null : currentTableId;
    // The table that its paper names is the one from before the first attempt.
    const wanted = unheard?.to.id === id ? unheard : { to: table, leaves, paperNote };
    // An order found at the table already needs no second write and goes straight to `finish`.
    if (!isThere) {
      // Only an error that leaves the outcome open keeps the move for later. It is thrown on in
      // both cases so that `move` can show a problem.
      await moveOrder({ orderId, tableId: id }).catch((error: unknown) => {
        setUnheard(isLeftOpen(error) ? wanted : null);
        throw error;
      });
    }
    finish(wanted);
    return null;
  }

  // When the outcome is open, the given reason is dropped for a text that doesn't claim the move
  // failed.
  const explained = (reason: string) =>
    unheard === null
      ? { title: 'No se realizó el traslado', description: reason }
      : {
          title: `Puede que ya esté en mesa ${unheard.to.code}`,
          description:
            `No llegó la respuesta. Movela de nuevo en un momento. ${unheard.paperNote ?? ''}`.trim(),
        };

  // `canMove` includes that a table is chosen. The old problem goes first, then `moveTo` answers a
  // reason or null, and anything thrown is turned into text by `explain`.
  async function move() {
    if (!canMove) return;
    setProblem(null);
    setProblem(await moveTo(chosen).catch(explain));
  }

  return {
    isAllowed,
    isLoading,
    isError,
    // Reads both again, as the error shown may come from either.
    retry() {
      void tables.refetch();
      void openOrders.refetch();
    },
    search,
    setSearch,
    shown: free.filter((table) => isTableMeant(table, search)),
    currentTable,
    /** The tables among them that others have reserved for later. */
    expected,
    chosen,
    // Takes the old problem away but leaves `unheard`, so an earlier attempt can still be
    // recognised while another table is being picked.
    choose(id: string) {
      setChosenId(id);
      setProblem(null);
    },
    canMove,
    isMoving: isRunning,
    problem: problem === null ? null : explained(problem),
    // Through `run`, so `isMoving` covers the fresh reads as well as the write.
    move: () => void run(move),
  };
}

const explain = (error: unknown) =>
  actionErrorText(error, 'No se pudo trasladar la orden. Revisá el aviso e intentá de nuevo.');
