import { useReservation } from '@/domain/room/reservations/reservationQueries';
import { useTables } from '@/domain/room/tables/tableQueries';

export function useReservationDetail(id: string) {
  const query = useReservation(id);
  const tableId = query.data?.tableId;
  const { data: tables } = useTables(Boolean(tableId));
  return {
    query,
    /** Null while it is not known. */
    tableCode: (tableId && tables?.find((table) => table.id === tableId)?.code) || null,
  };
}
