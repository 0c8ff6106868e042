import { useState } from 'react';
import { actionErrorText } from '@/core/errors/approvalErrors';
import { addToast } from '@/core/notices/addToast';
import { useCan } from '@/core/permissions/grants';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useOneAtATime } from '@/core/writes/useOneAtATime';
import { USUAL_STAY } from '@/domain/room/reservations/expectedMeanwhile';
import { useExpectedMeanwhile } from '@/domain/room/reservations/useExpectedMeanwhile';
import { canMoveToTable } from '@/domain/room/tables/canMoveToTable';
import { isTableMeant, mainTableOf } from '@/domain/room/tables/joinedTables';
import {
  useMoveOrderTable,
  useOpenOrdersByTable,
  useTables,
} from '@/domain/room/tables/tableQueries';
import { ALL_ZONE, visibleTables } from '@/domain/room/tables/tableZones';
import type { DiningTable } from '@/domain/room/tables/types';

export type OrderToMove = {
  orderId: string;
  orderLabel?: string;
  /** The order's branch. */
  locationId?: string | null;
  currentTableId?: string | null;
};

/** Another table for one order, which has to be free up to the last moment. */
export function useMoveTable(
  { orderId, orderLabel = 'Orden', locationId, currentTableId }: OrderToMove,
  onMoved: () => void,
) {
  const activeBranchId = useCurrentBranchId();
  const isAllowed = useCan('POS_CREATE_ORDER');
  const tables = useTables(isAllowed);
  const openOrders = useOpenOrdersByTable();
  const expected = useExpectedMeanwhile(USUAL_STAY, tables.data);
  const { mutateAsync: moveOrder } = useMoveOrderTable();
  const [search, setSearch] = useState('');
  const [chosenId, setChosenId] = useState<string | null>(null);
  const [problem, setProblem] = useState<string | null>(null);
  const { run, isRunning } = useOneAtATime();

  const isFree = (table: DiningTable, busyTableIds: ReadonlySet<string>) =>
    canMoveToTable(table, currentTableId, locationId ?? activeBranchId, busyTableIds);
  const busyNow = new Set(openOrders.byTable.keys());
  const free = visibleTables(tables.data ?? [], ALL_ZONE).filter((one) => isFree(one, busyNow));
  const chosen = free.find(({ id }) => id === chosenId);
  const currentTable = tables.data?.find(({ id }) => id === currentTableId);
  const isLoading = tables.isLoading || openOrders.isLoading;
  const isError = tables.isError || openOrders.isError;
  const canMove = isAllowed && chosen !== undefined && !isLoading && !isError;

  /** Answers what keeps the order where it is. */
  async function moveTo({ id }: DiningTable): Promise<string | null> {
    const [freshTables, freshOrders] = await Promise.all([tables.refetch(), openOrders.refetch()]);
    if (freshTables.isError || freshOrders.isError || !freshTables.data || !freshOrders.data) {
      return 'No se pudo verificar la disponibilidad. Actualizá e intentá de nuevo.';
    }
    const table = freshTables.data.find((one) => one.id === id);
    // An earlier attempt whose answer was lost.
    const isThere = freshOrders.data.some((one) => one.id === orderId && one.tableId === id);
    const tableOf = mainTableOf(freshTables.data);
    const busyTableIds = new Set(
      freshOrders.data.flatMap(({ tableId }) => (tableId ? tableOf(tableId) : [])),
    );
    if (!table || (!isThere && !isFree(table, busyTableIds))) {
      setChosenId(null);
      return 'Esa mesa ya no está disponible. Elegí otra.';
    }
    if (!isThere) await moveOrder({ orderId, tableId: id });
    addToast({
      title: `${orderLabel} movida a mesa ${table.code}`,
      description: currentTable
        ? `Si su comanda ya salió en papel, dice mesa ${currentTable.code}: avisá a la cocina.`
        : undefined,
      color: 'success',
    });
    onMoved();
    return null;
  }

  async function move() {
    if (!canMove) return;
    setProblem(null);
    setProblem(await moveTo(chosen).catch(explain));
  }

  return {
    isAllowed,
    isLoading,
    isError,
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
    choose(id: string) {
      setChosenId(id);
      setProblem(null);
    },
    canMove,
    isMoving: isRunning,
    problem,
    move: () => void run(move),
  };
}

const explain = (error: unknown) =>
  actionErrorText(error, 'No se pudo trasladar la orden. Revisá el aviso e intentá de nuevo.');
