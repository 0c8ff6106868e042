import type { DiningTable } from '@/domain/tables/types';

export type TableQrSheetProps = { table: DiningTable; canManage: boolean; onClose: () => void };

export const TableQrSheet = (_props: TableQrSheetProps) => null;
