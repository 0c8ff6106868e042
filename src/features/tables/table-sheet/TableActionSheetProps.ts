import type { PosOrder } from '@/domain/orders/types';
import type { Reservation } from '@/domain/room/reservations/types';
import type { DiningTable } from '@/domain/room/tables/types';
import type { AccountsReading } from '../useTablesPageState';

export type TableActionSheetProps = {
  table: DiningTable;
  /** Until they are known, the table counts as one without orders. */
  accounts: AccountsReading;
  openCount: number;
  /** The oldest first. */
  openOrders: readonly PosOrder[];
  /** The room is being arranged. */
  canManage: boolean;
  canSetStatus: boolean;
  /** Today's, the earliest first. */
  reservations: readonly Reservation[];
  /** Until then, and for people who may not see them, the table counts as one without. */
  knowsReservations: boolean;
  /** Today's at the others. */
  reservationsFor: (table: DiningTable) => readonly Reservation[];
  /** Those that this table may be joined to. */
  mergeTargets: readonly DiningTable[];
  /** Those joined to this table. */
  secondaries: readonly DiningTable[];
  onClose: () => void;
  onEdit: () => void;
  onViewAccount: () => void;
  onChanged: () => void;
};
