import type { PosOrder } from '@/domain/orders/types';
import type { DiningTable } from '@/domain/tables/types';

export type TableOrderSheetProps = {
  table: DiningTable;
  /** The oldest first. */
  openOrders: readonly PosOrder[];
  onClose: () => void;
  onChanged: () => void;
  onGoToTerminal: () => void;
};

export const TableOrderSheet = (_props: TableOrderSheetProps) => null;
