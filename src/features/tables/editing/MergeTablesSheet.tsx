import type { DiningTable } from '@/domain/tables/types';

export type MergeTablesSheetProps = {
  source: DiningTable;
  targets: readonly DiningTable[];
  onClose: () => void;
  onMerged: () => void;
};

export const MergeTablesSheet = (_props: MergeTablesSheetProps) => null;
