import { sheetOnDemand } from '@/ui';

/** Where the guests of an order sit by now. */
export const OtherTableSheet = sheetOnDemand(async () => (await import('./OtherTable')).OtherTable);
