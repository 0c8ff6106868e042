import type { DiningTable } from '@/domain/tables/types';

export type TableFormSheetProps = { table?: DiningTable; onClose: () => void };

export const TableFormSheet = (_props: TableFormSheetProps) => null;
