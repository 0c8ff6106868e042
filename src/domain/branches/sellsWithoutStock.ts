import type { BranchSettings } from './types';

/** Whether the stock may go below zero. Until the branch's rules are known, what has run out is not sold. */
export const sellsWithoutStock = (settings: BranchSettings | undefined): boolean =>
  settings !== undefined && !settings.inventoryBlockOnInsufficient;
