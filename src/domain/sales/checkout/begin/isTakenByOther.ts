import type { BranchSettings } from '@/domain/branches/types';
import type { SaleProgress } from '../sale-record/types';

/** Whether only the person who took the sale's order may charge it, and that is somebody else. */
export const isTakenByOther = (
  { waiterId }: Pick<SaleProgress, 'waiterId'>,
  userId: string | undefined,
  settings: BranchSettings | undefined,
) => settings?.allowCrossCashierSettlement === false && waiterId !== null && waiterId !== userId;
