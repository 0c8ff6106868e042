import type { SaleProgress } from './types';

/** Whether others have dishes on its order: a percentage would lower those, too. */
export const isOthersToo = ({ isJoined, isShared }: SaleProgress) => isJoined || isShared;
