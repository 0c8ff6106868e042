import type { OnlineOrder } from './types';

/** What staff call an online order. */
export const onlineOrderLabel = ({
  id,
  shortCode,
  customerName,
  customerPhone,
}: Pick<OnlineOrder, 'id' | 'shortCode' | 'customerName' | 'customerPhone'>): string =>
  shortCode ?? customerName ?? customerPhone ?? `#${id.slice(0, 8)}`;
